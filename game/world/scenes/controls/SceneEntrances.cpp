/*
 * Shows two finds while their conditions hold, and answers the taps on them. Which manuscript is
 * meant follows from the map at the moment of the call, so the static methods need no panel, but
 * the hero has to be on the right map.
 */
#include "game/world/scenes/controls/SceneEntrances.h"

#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/items/readers/ManuscriptsPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/doors/IntoJigsawPanel.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "tables/map_chips.h"

using namespace WorldRecords;

static constexpr ItemKind QuarryManuscript{PropType::Riddle, 7}, LastManuscript{PropType::Riddle, 8};

static bool IsInQuarry() { return Whereabouts().MapID == MapIds::Quarry; }
// Any map but the quarry gives the last manuscript.
static ItemKind ManuscriptHere() { return IsInQuarry() ? QuarryManuscript : LastManuscript; }

void SceneEntrances::Created() {
	jigsaw = At("Image/JigsawEntrance");
	manuscripts = At("Image/Manuscripts");
	InitJigsawEntrance(*jigsaw);
	// The name is a translated text, so it is set again when the language changes; place and
	// picture are merely repeated.
	SetLanguage::changed->Add(*this, [this] { InitJigsawEntrance(*jigsaw); });
	OnClick("Image/JigsawEntrance/Image", [] {
		if (OpenMap::TakesTap()) Open<IntoJigsawPanel>();
	});
	OnClick("Image/Manuscripts", OnClickManuscriptsTrans);
}

void SceneEntrances::Frame() {
	int map = Whereabouts().MapID;
	// The chart needs three things at once: the hero is in the storehouse, has passed it, and
	// hasn't finished the jigsaw.
	jigsaw->Show(map == MapIds::Storehouse && IsPassed(MapIds::Storehouse) && !Progress().IsFinishJigsaw);
	manuscripts->Show(IsInQuarry() && HasManuscript());
}

void SceneEntrances::InitJigsawEntrance(Node &entrance) {
	auto *chart = CSV::map_chips::Get(1);
	// Without its row the entrance keeps whatever place, picture and name it has.
	if (!chart) return;
	entrance.SetLocalPos({float(chart->x_radio()), float(chart->y_radio())});
	MapWidgets::ShowPicture(entrance, chart->res_id(), 1);
	entrance.Find<Text>("Image/Name")->text = DescFormat::GetDesc(chart->title());
}

// True while the bag holds none: it speaks of the scene, not of the player.
bool SceneEntrances::HasManuscript() { return BackpackModule::GetPropNum(ManuscriptHere()) < 1; }

void SceneEntrances::OnClickManuscriptsTrans() {
	static const std::vector<int> QuarryLines{939, 940, 941, 942}, LastLines{943, 944, 945};
	if (!OpenMap::TakesTap()) return;
	ItemKind item = ManuscriptHere();
	// As soon as the bag holds the item, HasManuscript turns false and Frame hides the page in the
	// scene.
	DropModule::AddDropProp(item.type, item.id, 1, DropPropWay::其他);
	std::vector<std::string> lines;
	for (int line : IsInQuarry() ? QuarryLines : LastLines) lines.push_back(Word(line));
	if (auto page = Open<ManuscriptsPanel>()) page->Init(Join(lines, "\n"));
}
