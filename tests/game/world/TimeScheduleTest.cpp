/*
 * Checks the world's clock inside a game that has been entered: how fast world time runs, what a
 * new day sets off, when saves are made, when a dead hero's panel comes up and when delayed calls
 * run. The tests play real time with game.Pass and then read the world, the reported events or the
 * save. At normal speed one real second is 200 world seconds, from which the expected times
 * follow. Where something has to outlast a kill, Restart comes before the last comparison.
 */
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/PetData.h"
#include "game/world/places/Milestones.h"
#include "tables/achievement_role_function.h"
#include "tables/maintask_def.h"
#include "tables/season.h"
#include "tables/survive_instance_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/UnseenScreen.h"
#include "tests/game/world/EnteredGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class TimeScheduleTest : public EnteredGame {
protected:
	/// World seconds that pass in so many seconds.
	int64_t Passed(double seconds) {
		game.Pass(1); // what was left over of the time before
		int64_t before = World().TheWorldTimeLong;
		game.Pass(seconds);
		return World().TheWorldTimeLong - before;
	}
};

TEST_F(TimeScheduleTest, GoesAsFastAsItMay) {
	// At normal speed 10 seconds bring 2000 world seconds, ten times as many in sleep, and an open
	// screen multiplies this by its own factor: asleep behind a screen of 0.5 gives 2000 * 10 *
	// 0.5 = 10000. A general speed of 0.3 counts as it is (600), but 500 brings no more than 1
	// does, and -3 means a standstill rather than time running backwards.
	struct {
		float general, screen;
		bool sleeps;
		int64_t passed; ///< in 10 seconds
	} cases[] = {
	    {1, 1, false, 2000},    {1, 1, true, 20000},   {500, 1, false, 2000},  {-3, 1, false, 0},
	    {1, 0.5f, true, 10000}, {1, 0.001f, false, 2}, {1, 0.5f, false, 1000}, {0.3f, 1, false, 600},
	};
	for (auto [general, screen, sleeps, passed] : cases) {
		TheClock().TimeSpeedPara = general;
		UnseenScreen open(screen);
		TheHero().heroState.IsSleep = sleeps;
		// One percent plus one: the case of 2 may miss by 1.02, that of 20000 by 201.
		EXPECT_NEAR(double(Passed(10)), double(passed), double(passed) / 100 + 1) << general << " " << screen;
		TheClock().TimeSpeedPara = 1;
		Passed(0);
	}
}

TEST_F(TimeScheduleTest, TimeThatStoodStillNeverComesBack) {
	auto still = std::make_unique<UnseenScreen>();
	EXPECT_EQ(Passed(60), 0);
	still = nullptr;
	EXPECT_NEAR(double(Passed(1)), 200, 5);

	TheClock().StopTimeRun();
	EXPECT_EQ(Passed(60), 0);
	// Measured by hand, as Passed plays a second before it measures and would swallow a leap right
	// after the restart. Had the 60 seconds been kept, 12000 more would show up here.
	int64_t before = World().TheWorldTimeLong;
	TheClock().TimeStartRun();
	game.Pass(1);
	EXPECT_NEAR(double(World().TheWorldTimeLong - before), 200, 5);
}

TEST_F(TimeScheduleTest, DaysAndHoursBeginOnceHoweverManyWereSkipped) {
	// They would report, too.
	OnlyRows noAchievements(CSV::achievement_role_function::ms_table, "[]"), noTasks(CSV::maintask_def::ms_table, "[]");
	// Day 8 at 23:53:20, 400 world seconds before midnight. The first second takes about 200 of
	// them, the next three cover 600 and reach day 9, which gives the first event. The leap of 21
	// days ends on day 30, and one pair of events stands for all the days between.
	World().TheWorldTimeLong = 8 * 86400 + 86000;
	game.Pass(1);
	events.clear();
	game.Pass(3); // past midnight
	World().TheWorldTimeLong += 21 * 86400;
	game.Pass(1);
	EXPECT_THAT(events, ElementsAre("生存天数信息|[0,10]|*", "存活天数|天|30", "生存天数信息|[20,30]|*"));
	EXPECT_EQ(FileSaveData::Me->GAchievement.SurvivalDays, 30);
}

TEST_F(TimeScheduleTest, DaytimeLiesBetweenItsBounds) {
	OnlyRows seasons(CSV::season::ms_table, R"([{"id": 51, "day_time_begin": 6, "day_time_end": 18}])");
	World().SeasonID = 51;
	// Both bounds lie outside the day: five seconds past 6 and past 18 give 0, while 7 and 17 give
	// 1. The chain is called directly, so no played time moves the hour.
	for (auto [hour, isDay] : {std::pair(0, 0), {6, 0}, {7, 1}, {17, 1}, {18, 0}}) {
		World().TheWorldTimeLong = 86400 + hour * 3600 + 5;
		UpdateChains::SetTimeInterval();
		EXPECT_EQ(World().TimeInterval, isDay) << hour;
	}
}

TEST_F(TimeScheduleTest, SavesThatAreAskedForTogetherAreMadeTogether) {
	std::vector<int> folders;
	// Notes the save's folder after each frame, but only if it differs from the last one noted.
	// The list therefore grows by one with each change of folder.
	auto wait = [&](int frames) {
		for (; frames > 0; frames--) {
			game.Pass(1 / 60.0);
			SlotSave::End();
			int folder = FileSaveData::Me->FolderOf(0);
			if (folders.empty() || folders.back() != folder) folders.push_back(folder);
		}
	};
	wait(60);
	folders = {FileSaveData::Me->FolderOf(0)};
	for (int i = 0; i < 5; i++) TheClock().NeedSaveFile();
	wait(1);
	EXPECT_EQ(folders.size(), 2u) << "the first one at once";
	// 26 frames after the requests are 0.43 seconds, 36 are 0.6, so the second change must fall
	// between these two waits.
	wait(25);
	EXPECT_EQ(folders.size(), 2u);
	wait(10);
	EXPECT_EQ(folders.size(), 3u) << "one more for all others, half a second later";
	wait(60);
	EXPECT_EQ(folders.size(), 3u);
}

TEST_F(TimeScheduleTest, AKillCostsAMinuteAtMost) {
	game.Pass(100);
	TheHero().Gold = 4321;
	game.Pass(61);
	Restart();
	EXPECT_EQ(TheHero().Gold, 4321);
}

TEST_F(TimeScheduleTest, WhatThePlayerHasArrangedOutlastsAKill) {
	game.Pass(62); // the save of this minute is over
	SlotSave::End();
	TheHero().Gold = 4321;
	Input::Press({1, 1});
	game.Pass(2);
	// A save made while the finger was still down would hold 4321. Only one made after this line
	// can bring back 1234.
	TheHero().Gold = 1234; // he lets go later
	Input::Release();
	game.Pass(1.1);
	SlotSave::End();
	Restart();
	EXPECT_EQ(TheHero().Gold, 1234);
}

TEST_F(TimeScheduleTest, WhatHasJustBeenWonOutlastsAKill) {
	constexpr int Timber = 10002, Dog = 10030;
	auto bag = [] { return BackpackModule::GetPropNum(PropType::Material, Timber); };
	struct {
		const char *what;
		std::function<void()> win;
		std::function<int()> had;
	} cases[] = {
	    {"a find", [] { DropModule::AddDropProp(PropType::Material, Timber, 7, DropPropWay::其他); }, bag},
	    {"what chance made of a payment",
	     [] {
		     // The extra parentheses are needed: commas within braces would otherwise split the
		     // macro's arguments.
		     ASSERT_TRUE((Costs{{PropType::Material, Timber, 1}}.Pay()));
		     GameInfoData::Me->armorSystem->EquipBoxLvList[0]++;
	     },
	     [] { return GameInfoData::Me->armorSystem->EquipBoxLvList[0]; }},
	    {"a companion", [] { PetData::TakeIn(PetData::CreatPet(Dog)); }, [] { return PetData::GetPetNum(); }},
	    {"a find on an expedition",
	     [] { OutMapSystem::Instance->outBackpack.DropProp_OutMap(PropType::Material, Timber, 3); },
	     [] { return OutMapSystem::Instance->outBackpack.GetPropCount(PropType::Material, Timber); }},
	    {"a riddle",
	     [] {
		     Progress().IsOpenSudoku = true;
		     Milestones::Reach(Milestones::Sudoku, {});
	     },
	     [] { return int(Progress().IsOpenSudoku); }},
	};
	for (auto &[what, win, had] : cases) {
		game.Pass(2);
		SlotSave::End(); // that of the beginning
		int before = had();
		win();
		int won = had();
		// Without a real gain the comparison after the restart would prove nothing.
		EXPECT_GT(won, before) << what;
		game.Pass(1 / 60.0);
		SlotSave::End();
		Restart();
		EXPECT_EQ(had(), won) << what;
	}
}

TEST_F(TimeScheduleTest, ADeadHeroIsSeenOnceNothingElseIsOnTheScreen) {
	OnlyRows maps(CSV::survive_instance_def::ms_table, R"([{"id": 100001}, {"id": 100002, "quit_reset_def": 1}])");
	constexpr const char *Ends[] = {"DeadPanel", "OutMapDeadPanel", "OutMapFinishPanel"};
	for (auto *panel : Ends) Layouts::Define(std::string("UIPanel/") + panel, "<node/>");
	Layouts::Define("UIPanel/FightEventPanel", "<panel/>");
	game.Pass(0.1); // until the tutorial has gone
	struct {
		int map, revivals;
		const char *end;
	} cases[] = {{1001, 0, "DeadPanel"},
	             {100001, 0, "OutMapDeadPanel"},
	             {100001, 1, "OutMapFinishPanel"},
	             {100002, 1, "OutMapDeadPanel"}};
	for (auto [map, revivals, end] : cases) {
		events.clear();
		TheHero().MoveState.MapID = map;
		OutMapSystem::Instance->playerData.reliveTimes = revivals;
		TheHero().Hp = 0;
		LoadPanel::AddPanel("FightEventPanel");
		game.Pass(0.1);
		EXPECT_FALSE(LoadPanel::PanelIsActive(end)) << "the fight goes on";
		LoadPanel::ClosePanel("FightEventPanel");
		game.Pass(0.1);
		// Compared as string_view, by content, since equal literals need not share an address. The
		// count below is a bool used as a number: one event on the maps above 100000, none on
		// 1001.
		for (auto *panel : Ends) EXPECT_EQ(LoadPanel::PanelIsActive(panel), panel == std::string_view(end)) << map;
		EXPECT_EQ(events.size(), map > 100000) << "told once";
		TheHero().Hp = 10;
		LoadPanel::ClosePanel(end);
	}
}

TEST_F(TimeScheduleTest, CallsBackWhenItIsTime) {
	std::string calls;
	// The name is captured by value because the parameter is gone when the callback runs; the
	// string is shared by reference.
	auto call = [&](char name) { return [&calls, name] { calls += name; }; };
	bool isReady = false;
	TheClock().DelayCallback(0.1f, call('a'));
	TheClock().DelayCallback(0.1f, call('b'))->isCanceled = true;
	TheClock().DelayCallback([&] { return isReady; }, call('c'));
	TheClock().DelayCallback([] { return true; }, call('d'));
	TheClock().DelayCallbackByFrame(0, call('e'));
	TheClock().DelayCallbackByFrame(-5, call('f'));
	TheClock().DelayCallbackByFrame(2, call('g'));
	// A condition that already holds and a delay of 0 frames call back at once, before any frame.
	// A negative number of frames waits for the next one.
	EXPECT_EQ(calls, "de");
	game.Pass(1 / 60.0);
	EXPECT_EQ(calls, "def");
	game.Pass(1 / 60.0);
	EXPECT_EQ(calls, "defg");
	game.Pass(0.2);
	EXPECT_EQ(calls, "defga");
	isReady = true;
	game.Pass(1 / 60.0);
	EXPECT_EQ(calls, "defgac");
	TheClock().DelayCallback(0.1f, call('h'));
	TheClock().StopCoroutines();
	game.Pass(1);
	EXPECT_EQ(calls, "defgac");
}

} // namespace
