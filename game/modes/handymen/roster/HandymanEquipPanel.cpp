/*
 * Gathers every piece of gear that suits one helper, from the bag and from the slots of all
 * helpers, and lists it best first. FittingTo groups the finds by piece id and keeps a tag for
 * each place, so that sorting by quality leaves copies of one piece together. Init turns each tag
 * into a cell, and a tap hands that tag on to HandymanEquipInfoPanel, which thereby learns which
 * copy was meant.
 */
#include "game/modes/handymen/roster/HandymanEquipPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/BestFirst.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanEquipInfoPanel.h"
#include "game/modes/handymen/roster/GearCell.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/ui/Screen.h"

#include <algorithm>

COMPONENT_NAME(HandymanEquipPanel)
SCREEN(HandymanEquipPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"True", Screen::Free}})

namespace {

/// Where pieces of one kind lie: "owner_place_piece", with 0 and an entry's number for the bag.
struct Pieces {
	int id;
	std::vector<std::string> tags;
};

std::vector<Pieces> FittingTo(int handymanID) {
	std::vector<Pieces> found;
	auto add = [&](int owner, int place, int id) {
		if (!HandyManModule::IsFit(handymanID, id)) return;
		auto same = std::ranges::find(found, id, &Pieces::id);
		if (same == found.end()) same = found.insert(found.end(), {id, {}});
		// The fourth bag entry with piece 20300 gives "0_3_20300"; the same piece in the first
		// slot of helper 10001 gives "10001_0_20300".
		same->tags.push_back(Format("{0}_{1}_{2}", owner, place, id));
	};
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	for (int i = 0; i < int(bag.size()); i++)
		if (bag[i]->Type == PropType::HandymanEquipment) add(0, i, bag[i]->ID);
	// The helper himself is among these, so what he already wears is listed too.
	for (auto &[key, handyman] : Roster())
		for (int slot = 0; slot < int(handyman->EquipList.size()); slot++)
			add(handyman->ID, slot, handyman->EquipList[slot]);
	BestFirst(found, [](const Pieces &pieces) { return HandyManModule::GetEquipComprehensiveQuality(pieces.id); });
	return found;
}

} // namespace

void HandymanEquipPanel::Created() {
	ClosesOn("Ret");
	ClosesOn("True");
}

void HandymanEquipPanel::Init(std::shared_ptr<Handyman> handyman, int index, int IntoType) {
	enum : int { NoInstruments = 11401, NoGear = 17781 };
	if (!handyman) return LoadPanel::ClosePanel(node);
	Empty("List");
	std::vector<Pieces> pieces = FittingTo(handyman->ID);
	bool isScientist = HandyManModule::IsScientist(handyman->ID);
	SetText("Title", Word(HandyManModule::NameOfAll(isScientist)));
	SetText("Null", pieces.empty() ? Word(isScientist ? NoInstruments : NoGear) : "");
	for (const auto &[id, tags] : pieces)
		for (const std::string &tag : tags) {
			// Owner 0 is the bag. Only a bag cell shows a count, since a worn tag stands for a
			// single piece while a bag entry can hold several.
			bool isWorn = !tag.starts_with("0_");
			int owned = BackpackModule::GetPropNum(PropType::HandymanEquipment, id);
			NodeRef cell = AddEntry("List", id);
			cell->name = tag;
			cell->Get<GearCell>()->Show(id, isWorn ? "" : AsText(owned), isWorn);
			cell->Find<Button>("")->click.Set([=, id = id] {
				if (auto panel = Open<HandymanEquipInfoPanel>()) panel->Init(IntoType, handyman, index, tag, id);
			});
		}
}
