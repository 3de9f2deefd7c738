/*
 * Follows buildings on the woods map from plan to ruin: they are put up, saved, taken down, worn
 * out, repaired and used. Build gives the hero a plan and spends it through the same button a
 * player taps, and the tests then tap the building itself. Many taps only send the hero walking,
 * so game time has to pass before their effect can be checked. What happened is read from the
 * visit's list of buildings, the bag and the obstacles on the grid.
 */
#include "engine/base/Jobs.h"
#include "engine/ui/Image.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/camp/MapSleep.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/map_data.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

using namespace NewMap_2;

namespace {

constexpr int Bed = 70013, MedicineBench = 70019, Tent = 70020, Trap = 70022;
constexpr Coordinate Clearing{9, 5};

/// Puts up buildings in the late woods, by taps, while nobody else is there.
class Camping : public testing::Test {
protected:
	// Has to stand before woods: members are made in order, so the table is already empty when the
	// hero enters the map, and it stays so until Woods is gone.
	OnlyRows nothing{CSV::map_data::ms_table, "[]"};
	Woods woods;

	static void Do(const std::string &line) { EXPECT_EQ(PlayHand().Do(line), std::nullopt) << line; }
	// A plan is spent when its building goes up and comes back when it is taken down, so this
	// count tells which has happened.
	static int Plans(int building) { return Woods::Visit().outBackpack.GetPropCount(MapItems::Plan, building); }
	// Does not check that the building stands. On a box that is taken the tap still goes through,
	// but the plan stays in the bag and placing goes on, which one test relies on.
	void Build(int building, Coordinate box) {
		woods.Visit().outBackpack.DropProp_OutMap(MapItems::Plan, building, 1);
		BuildPlacement::Me->PlaceBuild(building);
		BuildPlacement::Me->DragMoveBuild(AStarFindPath::GetBoxPosition(box));
		woods.game.Pass(2.5);
		Do("tap NewSceneMapPanel/Map/BuildFunctionBtn/True");
	}
};

TEST_F(Camping, ATentStaysWhereItWasPutUntilItIsTakenDown) {
	Build(Tent, Clearing);
	EXPECT_EQ(Plans(Tent), 0);
	EXPECT_TRUE(AStarFindPath::BoxIsObstacles(Clearing));
	EXPECT_FALSE(BuildPlacement::Me->IsPlaceBuild);

	// The order matters: work under way is finished, then the game is saved, then restarted, so
	// the tent found below has come out of the save.
	FinishWork();
	Game::Save();
	woods.game.Restart();
	PlayHand().Do("resume");
	woods.game.Pass(3);
	ASSERT_TRUE(AStarFindPath::BoxIsObstacles(Clearing));
	Do("bring NewSceneMapPanel/Map/Objects/Build_70020");
	Do("tap OutMapMainPanel/RightDown/FunctionBtn/Recovery");
	// Sending him elsewhere calls off the taking down, so the next tap on the tent is an ordinary
	// one and no plan comes back. Further down, Recovery and the tap follow each other directly,
	// and the tent goes.
	woods.Hero().Target(Coordinates{Coordinate{6, 4}});
	woods.game.Pass(2);
	Do("tap NewSceneMapPanel/Map/Objects/Build_70020/Image");
	woods.game.Pass(0.2);
	EXPECT_EQ(Plans(Tent), 0) << "he has gone about something else since";
	woods.game.Pass(5);
	Do("tap OutMapMainPanel/RightDown/FunctionBtn/Recovery");
	Do("tap NewSceneMapPanel/Map/Objects/Build_70020/Image");
	woods.game.Pass(0.2);
	EXPECT_EQ(Plans(Tent), 1);
	EXPECT_FALSE(AStarFindPath::BoxIsObstacles(Clearing));
}

TEST_F(Camping, ATrapThatHeldSomebodyWorksAgainOnTheNextVisit) {
	Build(Trap, Clearing);
	auto trap = woods.Visit().outMapBuildDatas.at(0);
	trap->IsWork = false;
	Leaving::GoHome();
	woods.Enter();
	// Looked up anew, since the pointer from before he went home need not be the trap of this
	// visit.
	EXPECT_TRUE(woods.Visit().outMapBuildDatas.at(0)->IsWork);
}

TEST_F(Camping, NothingIsBuiltWhereSomethingStandsOrWithoutAPlan) {
	Build(Tent, Clearing);
	Build(Bed, Clearing);
	EXPECT_EQ(Plans(Bed), 1);
	EXPECT_TRUE(BuildPlacement::Me->IsPlaceBuild);
	// Placing the bed is still under way here. With the bag emptied and the bed moved off the
	// tent's box, the lack of a plan is what stops it, and the tent remains the only building.
	woods.Visit().outBackpack = {};
	BuildPlacement::Me->DragMoveBuild(AStarFindPath::GetBoxPosition({7, 5}));
	Do("tap NewSceneMapPanel/Map/BuildFunctionBtn/True");
	EXPECT_EQ(woods.Visit().outMapBuildDatas.size(), 1);
}

TEST_F(Camping, WhatIsWornOutIsGreyUntilItIsRepaired) {
	Build(Tent, Clearing);
	// Lets a moment pass first, so that the picture can catch up with the data, and finds the
	// image afresh each time.
	auto colour = [this] {
		woods.game.Pass(0.1);
		return NewSceneMapPanel::Me->node->Find<Image>("Map/Objects/Build_70020/Image")->color;
	};
	EXPECT_EQ(colour(), Color());
	auto &tent = *woods.Visit().outMapBuildDatas.at(0);
	tent.FuelConsumptionNum = 1'000'000;
	EXPECT_EQ(colour(), (Color{0.5f, 0.5f, 0.5f, 1}));

	// Two hides mend what is worn out, and two more what beasts have torn down, if he wants to.
	constexpr int Hide = 10004;
	// This is the whole bag, not only the hides in it.
	auto &hides = woods.Visit().outBackpack;
	const std::string use = "tap NewSceneMapPanel/Map/Objects/Build_70020/Image";
	Do(use);
	woods.game.Pass(5);
	EXPECT_FALSE(tent.BuildIsCanUse()) << "he has none";
	// Four are just enough: two go at the next tap without a question, the other two after the
	// hint is confirmed, which leaves 0.
	hides.DropProp_OutMap(PropType::Material, Hide, 4);
	Do(use);
	EXPECT_EQ(colour(), Color());
	// Injury counts upwards, so MaxHp means torn down and an InjuredPara of 0 means whole.
	tent.InjuredNum = tent.MaxHp();
	woods.game.Pass(0.1);
	Do(use);
	Do("see SmallHintPanel 兽皮 2/2");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(tent.InjuredPara(), 0);
	EXPECT_EQ(hides.GetPropCount(PropType::Material, Hide), 0);
	Do(use); // there is nothing else to do with it
	Do("see GameHintPanel 帐篷好好的");
}

TEST_F(Camping, HeMakesMedicineAtTheBenchForIt) {
	constexpr int Herb = 10013, Ointment = 1;
	Build(MedicineBench, Clearing);
	OutBackpack &bag = woods.Visit().outBackpack;
	// Exactly the price of one ointment, so an empty stock afterwards shows that both herbs were
	// used.
	bag.DropProp_OutMap(PropType::Material, Herb, 2);
	Do("bring NewSceneMapPanel/Map/Objects/Build_70019");
	Do("tap NewSceneMapPanel/Map/Objects/Build_70019/Image");
	// The panel opens only once he has reached the bench, so it is waited for.
	Do("until OutMapDrugHousePanel 12");
	Do("is OutMapDrugHousePanel/Title 药台");
	Do("tap OutMapDrugHousePanel/Center/Right/Button");
	EXPECT_EQ(bag.GetPropCount(PropType::Medicine, Ointment), 1);
	EXPECT_EQ(bag.GetPropCount(PropType::Material, Herb), 0);
}

TEST_F(Camping, HeSleepsInTheBedToWhichHeWalks) {
	Build(Bed, Clearing);
	Do("bring NewSceneMapPanel/Map/Objects/Build_70013");
	Do("tap NewSceneMapPanel/Map/Objects/Build_70013/Image");
	woods.game.Pass(12);
	// Stops the test here if he never got to the bed, as the next tap needs this panel.
	ASSERT_TRUE(OutMapSleepPanel::Me);
	Do("tap OutMapSleepPanel/1/8");
	woods.game.Pass(0.5);
	EXPECT_TRUE(MapSleep::IsAsleep());
	// Going back must be refused while he sleeps. Do of the fixture expects success, so the hand
	// is asked directly and has to return a complaint.
	EXPECT_FALSE(PlayHand().Do("back").has_value());
	// Nothing here calls MapSleep::End: once the world clock is nine hours on, the running game
	// wakes him by itself.
	PlayerData::GetWorldInfo()->TheWorldTimeLong += 9 * 3600;
	woods.game.Pass(2);
	EXPECT_FALSE(MapSleep::IsAsleep());
	EXPECT_EQ(MapSleep::TimesLeft(), MapSleep::MostTimes() - 1);
}

} // namespace
