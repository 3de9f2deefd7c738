/*
 * Checks the course of a run: the wait before it, its ends, the level offered next, the order in
 * which monsters appear, a restart in the middle, and the tutorial around it. Most tests set table
 * rows or the shared records directly, let the module act, and read the state back. A finished run
 * is first Scored and becomes Settled only through Settle. The tutorial tests jump to a step with
 * GoTo and then skip it or restart the game.
 */
#include "game/home/invasion/map/BirthPoints.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using Module = HomeInvasionModule;
using testing::ElementsAre;
using WorldRecords::Progress;

namespace {

using InvasionRun = ProvingGround;

TEST_F(InvasionRun, WaitsOnRealTimeAndBeginsAnewWhenTheClockIsSetBack) {
	Module::InitInvasion();
	double whole = Module::GetNextInvationTime();
	ASSERT_GT(whole, 120);
	Do("later 1m");
	Kill();
	// The minute and whatever the restart takes have passed, so between 60 and 90 seconds are
	// gone.
	EXPECT_NEAR(Module::GetNextInvationTime(), whole - 75, 15);
	HomePanel::Me->OnClickStartButton();
	EXPECT_FALSE(Until(IsRunning, 3));
	// A start that lies in the future looks like a clock set back. The wait must then be whole
	// again, not longer.
	Invasion().InitTime += 100000;
	EXPECT_EQ(Module::GetNextInvationTime(), whole);
}

TEST_F(InvasionRun, EndsOnlyWhenItsTimeIsOverOrOneSideIsBeaten) {
	auto &now = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	auto leaveOfHouses = [](double life) {
		for (auto &[key, house] : Invasion().HomeBuildDic) house->Hp = life;
	};
	// The limit of 12 hours is inclusive: 43200 seconds still run, 43201 do not. A single point of
	// life keeps the houses in the game, and a monster without life counts until IsDead is set.
	// The last begin is the largest 64-bit number, to which nothing can be added without overflow.
	const struct {
		const char *what;
		std::function<void()> happen;
		bool ends;
	} cases[] = {
	    {"its last second", [&] { now += 12 * 3600; }, false},
	    {"a second more", [&] { now += 12 * 3600 + 1; }, true},
	    {"a splinter left", [&] { leaveOfHouses(1); }, false},
	    {"all houses down", [&] { leaveOfHouses(0); }, true},
	    {"the last one is dying", [] { Invaders()[0]->Hp = 0; }, false},
	    {"and dead", [] { Invaders()[0]->Hp = 0, Invaders()[0]->IsDead = true; }, true},
	    {"a begin that cannot be", [] { Invasion().HappenTime = "9223372036854775807"; }, true},
	};
	// With one monster, Invaders()[0] is the whole side.
	Level(R"("monster_seq_num": [1])");
	for (auto &[what, happen, ends] : cases) {
		Module::BeginRun();
		int waits = Invasion().InvasionTimes;
		happen();
		Module::UpdateHomeInvasion();
		EXPECT_EQ(IsRunning(), !ends) << what;
		// The bool adds 1 for a run that has ended, and nothing for one that goes on.
		EXPECT_EQ(Invasion().InvasionTimes, waits + ends) << what;
		EXPECT_EQ(Invasion().InvasionState, ends ? Scored : NothingPending) << what;
	}
}

TEST_F(InvasionRun, KnowsOnlyTheHousesOfTheChosenMap) {
	Choose(201);
	// If the map had no houses at all, the checks below would pass for nothing.
	ASSERT_FALSE(Invasion().HomeBuildDic.empty());
	for (int id : {Storehouse, Garden, Library}) EXPECT_FALSE(Invasion().HomeBuildDic.Contains(AsText(id)));
	Choose(FirstLevel);
	EXPECT_EQ(Invasion().HomeBuildDic.size(), 3u);
}

TEST_F(InvasionRun, OffersTheNextLevelThatIsOpenOrCanBeOpened) {
	Set<CSV::animal_attack_map>(FirstMap, R"("level_id": [101, 102, 103])");
	for (int id : {101, 102, 103})
		Set<CSV::animal_attack_level>(
		    id, R"("show_type": 0, "show_type_para": 0, "level_exploration": 20, "unlock_type": [0])");
	Set<CSV::animal_attack_level>(
	    103, R"("unlock_type": [5], "unlock_para1": [603], "unlock_para2": [15501], "unlock_para3": [2])");
	auto &stars = Invasion().ScoringStarList;

	// An entry is the level and its stars. Two stars are not enough to open the next level, three
	// are, and of several entries for one level the best counts.
	stars = {"101_2"};
	EXPECT_EQ(Module::NewLv(FirstMap, 0, 0), 101);
	EXPECT_EQ(Module::LevelToOffer(), 0);
	stars = {"101_4", "101_2"};
	EXPECT_EQ(Module::LvMaxStar(101), 4);
	EXPECT_EQ(Module::LevelToOffer(), 102);
	stars.push_back("102_3");
	// Level 103 costs two tusks, so until they are in the bag 102 stays the newest and nothing is
	// offered.
	EXPECT_EQ(Module::NewLv(FirstMap, 0, 0), 102);
	EXPECT_EQ(Module::LevelToOffer(), 0);
	DropModule::AddDropProp(Module::SpecialItem, Tusk, 2, DropPropWay::其他);
	EXPECT_EQ(Module::LevelToOffer(), 103);
	stars = {"101_2", "102_3"};
	Invasion().Lv = 102;
	EXPECT_EQ(Module::LevelToOffer(), 101) << "an easier one was left out";

	// Level 201 belongs to another map, so only the 20 of level 101 count here, out of 3 * 20.
	Invasion().PassLvList = {101, 201};
	EXPECT_EQ(Module::GetHomeExploreVaule(FirstMap), 20);
	EXPECT_EQ(Module::GetMapMaxValue(FirstMap), 60);
}

TEST_F(InvasionRun, SendsItsMonstersInBlocksFromTheBirthPoints) {
	std::vector<std::string> order;
	// Seven monsters on three points make blocks of 3, 2 and 2: 0 to 2 for point 1, 3 and 4 for
	// point 0, 5 and 6 for point 2. Each round takes one from every block that has some left, and
	// the wait comes after the round.
	for (auto [monster, point, waitsAfter] : BirthPoints::Schedule(7, {1, 0, 2}, 1))
		order.push_back(Format("{0}@{1}{2}", monster, point, waitsAfter ? "." : ""));
	EXPECT_THAT(order, ElementsAre("0@1", "3@0", "5@2.", "1@1", "4@0", "6@2.", "2@1"));

	Level(R"("monster_seq": [59002], "monster_appear": [1, 2], "monster_appear_type": 2)");
	ASSERT_TRUE(StartRun());
	game.Pass(2.5);
	const auto &all = Invaders();
	EXPECT_EQ(all[0]->y, all[1]->y);
	// Which point comes first is left open; the sum only says that both were used.
	EXPECT_EQ(all[0]->y + all[2]->y, 15 + 25);
	EXPECT_FALSE(all[3]->IsShow);
}

TEST_F(InvasionRun, GoesOnAfterARestartWhereItWas) {
	Level(R"("monster_refresh_rate": 3)");
	auto wall = Build(Wall, {5, 5});
	ASSERT_TRUE(StartRun());
	game.Pass(4);
	Invaders()[0]->Hp = 0;
	Invaders()[1]->Hp = 300;
	wall->Hp = 10;
	House(Garden).Hp = 20;
	// Gives the monster without life the time to be marked as dead before the save.
	game.Pass(0.1);
	int column = Invaders()[1]->x;
	SaveAndKill();

	ASSERT_TRUE(IsRunning());
	EXPECT_TRUE(Invaders()[0]->IsDead);
	EXPECT_EQ(Invaders()[1]->Hp, 300);
	// Monsters walk towards lower columns, so it may have gone on but must not be back at its
	// birth cell.
	EXPECT_LE(Invaders()[1]->x, column);
	EXPECT_EQ(Defences()[0]->Hp, 10);
	EXPECT_EQ(House(Garden).Hp, 20);
	EXPECT_TRUE(Until([] { return Invaders()[3]->IsShow; }, 4));
}

class InvasionTutorial : public ProvingGround {
protected:
	static constexpr int ArrowTower = 2200;
	static int Towers() {
		return BackpackModule::GetPropNum(BuildingType::ItemType(BuildingType::Tower), ArrowTower) +
		       DefendBuildModule::GetBuildNum(FirstMap, ArrowTower);
	}
	static void GoTo(int step) {
		Progress().GuideID = step;
		Open<GuidePanel>();
	}
};

TEST_F(InvasionTutorial, HoldsTheWaitSoThatTheTimerOpensTheLevelChoice) {
	GoTo(101);
	Do("later 1d");
	game.Pass(1);
	EXPECT_FALSE(Module::IsReady());

	Do("later 1d");
	game.Restart();
	Do("resume");
	// Two days have gone by on the clock, yet at this step of the tutorial the wait is held, even
	// right after a restart.
	EXPECT_FALSE(Module::IsReady());
	game.Pass(1.5);
	Do("tap MainPanel/UpRight/HomeInvasion");
	EXPECT_TRUE(IsOpen("InvasionChooseLvPanel"));
}

TEST_F(InvasionTutorial, ComesWithItsTowerOnTheFirstMapOnly) {
	int towers = Towers(), step = Progress().GuideID;
	// The plot of another map has already been seen, so neither the step nor the number of towers
	// may change.
	Invasion().LookPlotMapList = {1002};
	PlotSequel::Follow(HintPlotType::进入入侵地图剧情, 0, 0);
	EXPECT_EQ(Progress().GuideID, step);
	EXPECT_EQ(Towers(), towers);

	Invasion().LookPlotMapList.clear();
	PlotSequel::Follow(HintPlotType::进入入侵地图剧情, 0, 0);
	EXPECT_EQ(Progress().GuideID, 100);
	EXPECT_EQ(Towers(), towers + 1);
}

TEST_F(InvasionTutorial, SkippedEarlyPlacesTheTowerAndWinsOneRun) {
	int towers = Towers();
	GoTo(107);
	GuidePanel::Me->OnClickPass();
	// The tower only moves from the bag to the map, so the sum stays the same.
	EXPECT_EQ(Towers(), towers);
	EXPECT_EQ(DefendBuildModule::GetBuildNum(FirstMap, ArrowTower), 1);
	EXPECT_EQ(Invasion().Integral, 150);
	int find = CurrentMap()->special_items_id()[0];
	EXPECT_EQ(BackpackModule::GetPropNum(Module::SpecialItem, find),
	          Module::GetKillMonsterNum() * Module::SpecialDropNum(FirstMap, find));
	// Otherwise the comparison above could hold as 0 == 0.
	EXPECT_GT(BackpackModule::GetPropNum(Module::SpecialItem, find), 0);
	Settle();
	EXPECT_THAT(Invasion().ScoringStarList, ElementsAre("101_5"));
}

TEST_F(InvasionTutorial, SkippedAtItsLastStepEndsTheRunButScoresNoSecondOne) {
	Begin();
	// The first skip ends the run that is under way. The second finds none, and must leave the
	// score and the settled state alone.
	for (int skips = 0; skips < 2; skips++) {
		GoTo(112);
		GuidePanel::Me->OnClickPass();
		game.Pass(0.1);
		EXPECT_FALSE(IsRunning());
		EXPECT_EQ(Invasion().Integral, 150);
		EXPECT_EQ(Invasion().InvasionState, skips == 0 ? Scored : Settled);
		if (skips == 0) Settle();
	}
}

TEST_F(InvasionTutorial, LeftOverItsResultShowsTheHomeAgain) {
	auto view = [] { return HomePanel::Me->node->At("Image")->LocalPos().x; };
	float home = view();
	GoTo(112);
	// The tutorial is cut off at its last step, so after the restart neither its panel nor a
	// shifted view may be left.
	SaveAndKill();
	EXPECT_FALSE(GuidePanel::Me);
	EXPECT_EQ(view(), home);
}

} // namespace
