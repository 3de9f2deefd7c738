/*
 * Sets up a visit to the lava map in memory, without walking there, and hands its panels one by
 * one to LookAt, each with a step that fills it. The whole round runs once for each of the two
 * suite parameters. The exhibits share one game, so their order counts: an errand accepted in one
 * is there for the next, a changed table row stays, and the hero is put to sleep only in the last.
 */
#include "game/home/yard/Visitors.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/modes/exploration/OutMapHunterShopPanel.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/camp/MapSleep.h"
#include "game/modes/exploration/camp/OutMapPageJumpPanel.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/modes/exploration/events/OutMapEventPanel.h"
#include "game/modes/exploration/events/OutMapTaskPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_exchange_normal.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

namespace {

using namespace NewMap_2;

class CampGallery : public PlayingTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, CampGallery, testing::Values(0, 2));

TEST_P(CampGallery, LooksRight) {
	game.Begin("beyond-the-fog");
	UseScreen(1024, 768, GetParam());
	OutMapSystem &visit = *OutMapSystem::Instance;
	// The map's number is kept both with the hero and with the visit, so both are set to the same
	// one.
	PlayerData::GetHero()->MoveState.MapID = MapIds::LavaMap;
	// Assigning the whole struct also puts the fields not named here back to their defaults.
	visit.playerData = {.MapID = MapIds::LavaMap, .maxSleepTimes = 1};
	for (int pet : {11031, 11002}) visit.outBackpack.petList.push_back(PetData::CreatPet(pet));
	for (int item : {10020, 10019, 10006, 10004, 702700})
		visit.outBackpack.DropProp_OutMap(PropType::Material, item, 3);

	constexpr int Lizard = 702670, Coal = 702680, Grocer = 702705, Errand = 702720;
	auto unit = std::make_shared<OutMapUnitData>(OutMapUnitData{.MaxTimes = 3, .ID = Lizard});
	// Stays empty until the pets exhibit fills it. It is declared out here because a change made
	// inside the lambda would end with the lambda, before the panel is looked at.
	std::optional<ChangedRows> pet;
	auto owl = std::make_shared<MapWidgetNature>();
	owl->ID = 100051;
	Visitors::BeginEvents(*owl);
	const Exhibit exhibits[] = {
	    {"OutMapEventPanel", "fight", [&] { OutMapEventPanel::Me->Init(unit, Lizard, {}, {}); }},
	    {"OutMapEventPanel", "work", [&] { OutMapEventPanel::Me->Init(unit, Coal, {}, {}); }},
	    {"OutMapTaskPanel", "offered",
	     [] {
		     OutMapTaskPanel::Me->Offer(Errand, {});
		     // Accepting at once leaves a task behind for the next exhibit, which opens the same
		     // panel and has no set-up of its own.
		     MapTasks::Accept(MapTasks::Offered(Errand));
	     }},
	    {"OutMapTaskPanel", "tasks", [] {}},
	    {"OutMapHunterShopPanel", "grocer", [] { OutMapHunterShopPanel::Me->Init(MapIds::LavaMap, Grocer); }},
	    {"OutMapHunterShopPanel", "pets",
	     [&] {
		     // The row has to change before Init, which fills the shop from the table. The grocer
		     // exhibit comes earlier and so still shows the row as it was.
		     pet.emplace(CSV::part_respond_exchange_normal::ms_table,
		                 R"([{"id": 702710, "reward_auxiliary_type": 103, "reward_auxiliary_id": 11002}])");
		     OutMapHunterShopPanel::Me->Init(MapIds::LavaMap, Grocer);
	     }},
	    {"CollectionEventsPanel", "owl",
	     [&] { CollectionEventsPanel::Me->Init(owl, {}, CollectionEventsPanel::IntoType::TaskList); }},
	    {"OutMapPageJumpPanel", "place", [] { OutMapPageJumpPanel::Me->Init(701504, {}); }},
	    {"BlacksmithShopPanel", "camp", [] {}},
	    {"LavaRelic1Panel", "relic-1", [] {}},
	    {"LavaRelic3Panel", "relic-3", [] {}},
	    {"LavaRelic4Panel", "relic-4", [] {}},
	    {"OutMapSleepPanel", "sleep", [] {}},
	    {"OutMapSleepPanel", "asleep", [] { MapSleep::Begin(4), OutMapSleepPanel::Me->FirstFrame(); }},
	};
	// The parameter is part of the name, so the two runs don't share one.
	for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("camp-{0}-{1}", exhibit.name, GetParam()));
}

} // namespace
