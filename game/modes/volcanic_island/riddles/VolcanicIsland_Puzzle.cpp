/*
 * Lets the player lay a pigment on each of four fields and ends the riddle once the picture is
 * right. A press on a field opens the MaterialChooser, whose confirm handler stores the choice in
 * placed, repaints the field and tries Solve. Solve is static and judges only the picture it is
 * given, then does the paying and marking itself.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_Puzzle.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/ui/Toast.h"
#include "game/world/riddles/collection/MaterialChooser.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_Puzzle)

static constexpr int Boulder = 500012, Crusher = 500013, Barrel = 500014; ///< have served their purpose afterwards

void VolcanicIsland_Puzzle::Created() {
	if (auto *row = CSV::part_respond_event_def::Get(WidgetID))
		SetText("Content/Title", DescFormat::GetDesc(row->name()));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int field = 1; field <= Fields; field++)
		OnClick(Format("Content/Puzzle/{0}", field), [this, field] { OnClickPuzzle(field); });
}

void VolcanicIsland_Puzzle::OnClickPuzzle(int field) {
	constexpr int OtherColours = 12523; // a text
	std::vector<MaterialChooser::Material> pigments;
	for (int i = 0; i < Fields; i++) pigments.push_back({materialType, FirstPigment + i, 1});
	auto place = [this, field](const MaterialChooser::Material &pigment) {
		// Fields count from 1 and the array from 0: pigment 46 on field 1 goes into placed[0] and
		// shows picture "1_46".
		placed[field - 1] = pigment.ID;
		Find<Image>(Format("Content/Puzzle/{0}", field))->sprite =
		    LoadSprite::GetVolcanicIslandRiddleImage(Format("{0}_{1}", field, pigment.ID));
		// A 0 is a field still empty, so the message about other colours waits until all four are
		// filled.
		if (Solve(placed))
			LoadPanel::ClosePanel(node);
		else if (!std::ranges::count(placed, 0))
			Toast(OtherColours);
		return true;
	};
	Find<MaterialChooser>("Chooser")->Ask(
	    {.materials = pigments, .confirmText = Words::OK, .showsNeed = false, .confirm = place});
}

bool VolcanicIsland_Puzzle::Solve(const Picture &picture) {
	constexpr int FirstPowder = 40;
	Costs pigments, leftovers;
	for (int i = 0; i < Fields; i++) pigments.push_back({materialType, FirstPigment + i, 1});
	// The picture is compared before Pay, so a wrong one costs nothing.
	if (picture != rightPuzzle || !pigments.Pay()) return false;
	// This covers ids 40 to 47, the powders and the pigments. Stock is counted after Pay, so the
	// four pigments just paid are not counted again.
	for (int id = FirstPowder; id < FirstPigment + Fields; id++) {
		Cost rest{materialType, id};
		rest.count = rest.Owned();
		leftovers.push_back(rest);
	}
	leftovers.Take();
	for (int element : {Boulder, Crusher, Barrel}) IslandElement::UseUp(element);
	IslandElement::Solve(WidgetID, IslandElement::YouGet);
	IslandElement::Report("完成拼图解谜");
	return true;
}

} // namespace VolcanicIsland
