/*
 * Plays the lava map to check that it can be won and survived, and that things on it are neither
 * lost nor doubled. The fixture CinderPath enters the map before each test. The tests then ask the
 * path finder, run fights without their screen, or let PlayHand tap through the panels while
 * woods.game.Pass moves the time on. Most of them first close or listen to the story that opens on
 * arrival. KilledWork stands apart, because it needs a new world for each moment at which the game
 * is killed.
 */
#include "engine/base/Jobs.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/camp/MapSleep.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/units/Hero.h"
#include "game/world/MapIds.h"
#include "tables/map_data.h"
#include "tables/survive_instance_event.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

using namespace NewMap_2;

namespace {

constexpr int Map = MapIds::LavaMap;
constexpr int Boss = 4000018;

/// A hero who has just come to the Cinder Path.
class CinderPath : public testing::Test {
protected:
	// With false the map is not entered yet; SetUp does that with the lava map.
	Woods woods{false};

	void SetUp() override { woods.Enter(Map); }

	/// What lies in the rucksack at the entrance.
	static void PutOnClub() {
		// The club goes straight into the slot, so the hero's attributes have to be worked out
		// again afterwards, or the fights would reckon without it.
		HeroInfo::EquipArray()[0] = *PropModule::CreatProp(PropType::Equipment, 1011, 1);
		Hero::UpdateCacheHeroEquipAttribute();
	}
	/// In percent.
	static int Wins(int event) {
		// The seeds 1 to 16 make the result repeatable. The division drops the fraction: 13 wins
		// give 81 and 14 give 87, so a demand of 85 means at least 14 wins, and one of 50 means 8.
		constexpr int Fights = 16;
		int wins = 0;
		for (int seed = 1; seed <= Fights; seed++) {
			auto screen = Open<AutumnSquarePanel>();
			screen->Init_EventID(event, {});
			FightSimulation fight(screen->newFightData, NewFightType::新副本沼泽, 0, 0, seed);
			fight.Run();
			wins += fight.FightResult == FightSimulation::Won;
			LoadPanel::ClosePanel(screen->node);
		}
		return wins * 100 / Fights;
	}
};

} // namespace

TEST_F(CinderPath, LeadsToEverythingThatIsThere) {
	const auto &safe = NewSceneMapPanel::Me->SafeZoneList;
	Coordinates hot;
	// Whatever box is not in the safe zone counts as hot and is closed to the path finder below.
	for (int x = 0; x < AStarFindPath::nColumnCount; x++)
		for (int y = 0; y < AStarFindPath::nRowCount; y++)
			if (!safe.contains({x, y})) hot.push_back({x, y});
	constexpr int Event = 3, Widget = 4; // types of map_data
	int things = 0;
	for (const auto &row : CSV::map_data::ms_table) {
		if (row.map_id() != Map || (row.type() != Event && row.type() != Widget)) continue;
		things++;
		Coordinate box = Coordinate::Read(row.box_postion());
		auto cold = hot;
		// The thing's own box may lie outside the safe zone, so it is taken off the closed ones.
		// Every other hot box stays closed, which means that the way to it must be cold.
		std::erase(cold, box);
		auto way = AStarFindPath::Ask(woods.Hero().GetBox(), {box}, {box}, cold).FindPath2();
		EXPECT_FALSE(way.empty()) << row.id() << " " << row.name() << " " << row.box_postion();
	}
	// Keeps the test from passing when the loop finds no rows of this map.
	EXPECT_GT(things, 20);
}

TEST_F(CinderPath, SuitsAHeroAloneWithAClub) {
	PutOnClub();
	for (const auto &event : CSV::survive_instance_event::ms_table) {
		if (event.survive_instance_id() != Map || (event.event_type() != 1 && event.event_type() != 9)) continue;
		int wins = Wins(event.id());
		EXPECT_GE(wins, event.id() == Boss ? 50 : 85) << event.id();
	}
}

TEST_F(CinderPath, IsNoHotterWhileItsWarningIsRead) {
	// The story of the arrival is closed first, so that the panel found after the walk is the
	// warning about the heat.
	LoadPanel::ClosePanel("HintPlotPanel");
	EXPECT_EQ(PlayHand().Do("walk 3 8"), std::nullopt);
	woods.game.Pass(5);
	EXPECT_TRUE(HintPlotPanel::Me);
	EXPECT_GT(woods.Info().Hp, 0);
	// Five seconds on the hot box did not kill him while the panel was open. Once it has been
	// listened to, three seconds are enough to bring him to 0.
	EXPECT_EQ(PlayHand().Do("listen"), std::nullopt);
	woods.game.Pass(3);
	EXPECT_EQ(woods.Info().Hp, 0);
}

TEST_F(CinderPath, TheStoneDragonKeepsTheVeryPieceThatItWasOffered) {
	LoadPanel::ClosePanel("HintPlotPanel");
	auto &bag = Woods::Visit().outBackpack.propList;
	// Two clubs of the same kind differ only in their wear. The hand taps entry 1, the one with 7,
	// so the piece with 100 must be left; taking the first club of that kind would leave the wrong
	// one.
	for (int durable : {100, 7}) {
		bag.push_back(PropModule::CreatProp(PropType::Equipment, 1011, 1));
		bag.back()->Durable = durable;
	}
	LoadPanel::AddPanel("LavaRelic1Panel");
	PlayHand hand;
	for (const char *step : {"wait 1", "tap LavaRelic1Panel/Content/Container",
	                         "tap [LavaRelic1Panel/PropUI/Right/Shelf/Scroll View/Viewport/Content/1]",
	                         "tap LavaRelic1Panel/PropUI/Left/Enshrine"})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;
	// Asserted, because the next line reads the first element.
	ASSERT_EQ(bag.size(), 1u);
	EXPECT_EQ(bag[0]->Durable, 100) << "he gave it the worn one";
}

/// There are as many as the grocer takes.
TEST_F(CinderPath, NoSealIsEverLost) {
	constexpr int Seal = 702700, Seals = 9, Coal = 10020;
	LoadPanel::ClosePanel("HintPlotPanel");
	OutBackpack &bag = Woods::Visit().outBackpack;
	bag.DropProp_OutMap(PropType::Material, Seal, Seals);
	// Both kinds of loss strike the same rucksack twenty times, and the count must still be the
	// full nine.
	for (int falls = 0; falls < 20; falls++) {
		bag.LossShop();
		OutMapUtil::MaterialLoss(Map);
	}
	EXPECT_EQ(bag.GetPropCount(PropType::Material, Seal), Seals);

	PlayHand hand;
	// Coal fills the room that is left, so packing 100 more seals runs into a hint, and that hint
	// has to name them.
	bag.DropProp_OutMap(PropType::Material, Coal, bag.GetRoomFor(PropType::Material, Coal));
	Open<OutMapEventSettlePanel>()->Init("Spoils", {PropModule::CreatProp(PropType::Material, Seal, 100)}, {});
	for (const char *step : {"wait 1", "tap OutMapEventSettlePanel/Pack/TrueBtn", "see SmallHintPanel/Desc 灰印",
	                         "tap SmallHintPanel/True"})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;

	LoadPanel::AddPanel("LavaRelic1Panel");
	const std::string offerings = "LavaRelic1Panel/PropUI/Right/Shelf/Scroll View/Viewport/Content/";
	// With coal and seals carried, the shelf must show an entry 0 but no entry 1.
	for (const std::string &step : {std::string("wait 1"), std::string("tap LavaRelic1Panel/Content/Container"),
	                                "see [" + offerings + "0]", "gone [" + offerings + "1]"})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;
}

/// He walks a step, picks for a second, and then chooses what to take.
TEST(KilledWork, IsDoneAndPaidOrNeither) {
	constexpr int Berries = 13;
	// Indexed by how often the bush was used, 0 or 1, to note which outcomes occurred.
	bool wasDone[2] = {};
	// The moments lie before, around and after the end of the step and the picking, so that the
	// save catches the work in different states.
	for (double seconds : {0.5, 1.0, 1.5, 2.0, 2.5, 4.0}) {
		SCOPED_TRACE(seconds);
		Woods woods(false);
		woods.Enter(Map);
		PlayHand().Do("listen");
		EXPECT_EQ(PlayHand().Do("tap NewSceneMapPanel/Map/Objects/702685_3_6_Event/Image"), std::nullopt);
		woods.game.Pass(seconds);
		Game::Save();
		woods.game.Restart();
		PlayHand().Do("resume");
		woods.game.Pass(1);
		OutBackpack &bag = woods.Visit().outBackpack;
		int uses = 0;
		for (const auto &[id, unit] : woods.Visit().EventDataDic)
			if (unit->BoxPosition == "3_6") uses += unit->UseTimes;
		wasDone[uses] = true;
		// If the use was counted, the panel must be open again with the loot still on offer; if
		// not, there is neither panel nor loot. The berries are in the rucksack in neither case,
		// as he has not chosen yet.
		EXPECT_EQ(LoadPanel::PanelIsActive("OutMapEventSettlePanel"), uses == 1);
		EXPECT_EQ(bag.offeredPropList.empty(), uses == 0);
		EXPECT_EQ(bag.GetPropCount(PropType::Food, Berries), 0);
	}
	// Without this the test would also pass if all six moments fell on the same side of the work's
	// end.
	EXPECT_TRUE(wasDone[0] && wasDone[1]);
}

TEST_F(CinderPath, ATapBeyondTheLavaSendsNobodyThroughIt) {
	constexpr Coordinate BeyondTheLava{5, 12};
	PlayHand().Do("listen");
	for (const NodeRef &thing : NewSceneMapPanel::Me->Objects()->Children())
		if (thing->name.ends_with("_Event")) thing->Remove(); // nobody stops him
	woods.game.Pass(0.1);
	woods.Hero().Target(Coordinates{BeyondTheLava});
	// He has up to 90 seconds and is looked at after each of them, so a short cut over the lava is
	// noticed on the way and not just at the goal.
	for (int seconds = 0; seconds < 90 && woods.Hero().GetBox() != BeyondTheLava; seconds++) {
		woods.game.Pass(1);
		ASSERT_TRUE(woods.Info().IsInSaftZone) << woods.Hero().GetBox().Text();
	}
	EXPECT_EQ(woods.Hero().GetBox().Text(), BeyondTheLava.Text());
}

TEST_F(CinderPath, SleepHealsThereToo) {
	PlayHand().Do("listen");
	woods.Info().Hp = 300;
	Open<OutMapSleepPanel>();
	MapSleep::Begin(8);
	woods.game.Pass(30);
	// More than 50 points must be gained, on a map that can also take health away.
	EXPECT_GT(woods.Info().Hp, 350);
}

TEST_F(CinderPath, WhatIsBuiltThereCanBeTakenDown) {
	constexpr int Tent = 70020;
	OutBackpack &bag = Woods::Visit().outBackpack;
	auto play = [](const char *line) { EXPECT_EQ(PlayHand().Do(line), std::nullopt) << line; };
	play("listen");
	// The button for taking down must not be there before something has been built.
	play("gone OutMapMainPanel/RightDown/FunctionBtn/Recovery");
	bag.DropProp_OutMap(MapItems::Plan, Tent, 1);
	BuildPlacement::Me->PlaceBuild(Tent);
	woods.game.Pass(2.5);
	play("tap NewSceneMapPanel/Map/BuildFunctionBtn/True");
	woods.game.Pass(1);
	// Building uses up the plan, and taking the tent down gives it back: the count goes from 1 to
	// 0 and to 1 again.
	EXPECT_EQ(bag.GetPropCount(MapItems::Plan, Tent), 0);
	play("tap OutMapMainPanel/RightDown/FunctionBtn/Recovery");
	play("tap NewSceneMapPanel/Map/Objects/Build_70020/Image");
	EXPECT_EQ(bag.GetPropCount(MapItems::Plan, Tent), 1);
}

TEST_F(CinderPath, WhoHasATentGetsUpBesideItOnThePath) {
	auto tent = std::make_shared<OutMapBuildData>();
	tent->BuildID = 70020;
	tent->PlaceBoxX = 20; // where the path is as wide as the tent
	tent->PlaceBoxY = 10;
	// The tent is entered in the list of buildings and placed on the map before InitPlayer looks
	// for a spot, which must be both near the tent and inside the safe zone.
	Woods::Visit().outMapBuildDatas.push_back(tent);
	BuildPlacement::Me->PlaceBuild(tent);
	NewSceneMapPanel::Me->InitPlayer(true);
	Coordinate box = NewSceneMapPanel::Me->GetPlayerBox();
	EXPECT_TRUE(tent->IsNearBuild(box));
	EXPECT_TRUE(NewSceneMapPanel::Me->SafeZoneList.contains(box));
}
