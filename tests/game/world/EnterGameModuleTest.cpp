/*
 * Checks what entering a game does to its state: a new game gets its date, weather, supplies and
 * rewards, and a continued one has its place, sleep and tutorial put in order. Most tests write an
 * awkward state straight into the save data, call Enter and compare what is left of it. The
 * fixture has already begun a new game by then, so a test that depends on something earlier, such
 * as the achievements, sets it and calls Begin again. Game time passes only through game.Pass, in
 * real seconds.
 */
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/BackpackModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/achievement_start_game_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/EnteredGame.h"

#include <gmock/gmock.h>

using testing::Contains;

namespace {

class EnterGameModuleTest : public EnteredGame {};

TEST_F(EnterGameModuleTest, LivesThroughDaysAndGoesOnAfterTheProgramWasKilled) {
	EXPECT_EQ(TheHero().MoveState.MapID, 1001);
	EXPECT_GT(World().SeasonID, 50);
	EXPECT_GT(World().WeatherID, 54);
	EXPECT_GT(BackpackModule::GetPropNum(100), 0) << "no supplies";

	// The last 0.2 of a day are 0.2 × 86400 = 17280 seconds of world time. A save made at the
	// second midnight is thus less than 20000 behind the clock, while one made a day earlier would
	// be far outside.
	game.Pass(2.2 * Day);
	EXPECT_EQ(TimeSchedule::GetDay(), 2);
	// Copied before the restart, because World() then returns what was loaded.
	int64_t time = World().TheWorldTimeLong, season = World().SeasonID;
	SlotSave::End();
	Restart();
	EXPECT_LT(time - World().TheWorldTimeLong, 20000) << "it is saved after every midnight";
	EXPECT_EQ(World().SeasonID, season);
	game.Pass(Day);
	EXPECT_EQ(TimeSchedule::GetDay(), 3);
}

TEST_F(EnterGameModuleTest, ThePocketWatchHasItsHandsOnDifferentNumbers) {
	// Each new game sets the watch anew, so many are begun to meet rare coincidences.
	for (int i = 0; i < 200; i++) {
		Begin();
		// Minutes and seconds are turned into marks of the dial, five to a mark, which gives 0 to
		// 11.
		int hour = Progress().PocketWatch_Hour, minute = Progress().PocketWatch_Minutes / 5,
		    second = Progress().PocketWatch_Seconds / 5;
		ASSERT_TRUE(hour >= 1 && hour <= 23) << hour;
		ASSERT_LT(std::max(minute, second), 12);
		// Brings the hour to the twelve of the dial: 13 becomes 24 % 12 + 1 = 1, and 12 becomes 23
		// % 12 + 1 = 12.
		hour = (hour + 11) % 12 + 1;
		ASSERT_TRUE(hour != minute && minute != second && second != hour) << hour << " " << minute << " " << second;
	}
}

TEST_F(EnterGameModuleTest, NewHeroesGainFromWhatOthersReached) {
	// The thresholds are inclusive: 10 days and 5 animals just reach rows 1 and 2, whose gains for
	// attribute 4 add up to 2 + 2. Row 3 asks for 11 days, so its 50 must not appear.
	OnlyRows rows(CSV::achievement_start_game_def::ms_table, R"([
		{"id": 1, "type": 1, "para_1": 10, "change_attribute_id": [4], "change_attribute_value": [2], "award_type": [1],
			"award_id": [10000], "award_num": [7]},
		{"id": 2, "type": 3, "para_1": 5, "change_attribute_id": [4, 9], "change_attribute_value": [2, 1]},
		{"id": 3, "type": 1, "para_1": 11, "change_attribute_id": [4], "change_attribute_value": [50]}])");
	// These belong to the file as a whole and not to one hero, so they outlast the new game and
	// are there when the next hero is created.
	FileSaveData::Me->GAchievement.SurvivalDays = 10;
	FileSaveData::Me->GAchievement.KillAnimal = 5;
	Begin();
	EXPECT_EQ(TheHero().AchievementAddAttrib["4"], "4");
	EXPECT_EQ(TheHero().AchievementAddAttrib["9"], "1");
	EXPECT_GE(BackpackModule::GetPropNum(1, 10000), 7);
}

TEST_F(EnterGameModuleTest, TheHeroFindsHimselfWhereHeCanBe) {
	// He stays asleep only at home and in a bed. Map 101 is kept for a running invasion that names
	// a map; without one he is brought from 101 to 1000, and a place that cannot be entered again
	// gives way to 1000 or 100.
	struct {
		const char *what;
		int guide, map, invasionMap;
		bool isInvaded, sleeps;
		int bed, mapThen;
		bool sleepsThen;
	} cases[] = {
	    {"the tutorial has just begun", 5, 1003, 0, false, false, 0, 1001, false},
	    {"a scene", 600, 1003, 0, false, true, 1001, 1003, false},
	    {"in bed at home", 600, 1000, 0, false, true, 1001, 1000, true},
	    {"asleep without a bed", 600, 1000, 0, false, true, 0, 1000, false},
	    {"the invasion is over", 600, 101, 0, false, false, 0, 1000, false},
	    {"an invasion runs", 600, 1000, 1, true, false, 0, 101, false},
	    {"an invasion of no map", 600, 1000, 0, true, false, 0, 1000, false},
	    {"a place that is gone", 600, 4711, 0, false, false, 0, 1000, false},
	    {"an exploration without a record", 600, 100003, 0, false, true, 1001, 100, false},
	};
	for (auto &one : cases) {
		Progress().GuideID = one.guide;
		// Marks the step numbers as converted already, so that Enter leaves them alone.
		Progress().ResetGuideTimes = 1;
		TheHero().MoveState.MapID = one.map;
		TheHero().heroState.IsSleep = one.sleeps;
		TheHero().heroState.bedID = one.bed;
		PlayerData::Me->homeInvasion->MapID = one.invasionMap;
		PlayerData::Me->homeInvasion->InvasionIsHappen = one.isInvaded;
		Enter();
		EXPECT_EQ(TheHero().MoveState.MapID, one.mapThen) << one.what;
		EXPECT_EQ(TheHero().heroState.IsSleep, one.sleepsThen) << one.what;
	}
}

TEST_F(EnterGameModuleTest, StepsOfOldTutorialsMoveOnce) {
	Progress().GuideID = 22;
	Enter();
	EXPECT_EQ(Progress().GuideID, 22) << "a new game has the steps of today";
	// 4 and 40 move on by 2, but 41 to 43 meet at 47 and 44 to 48 at 49. Steps below 4 and from 49
	// on keep their number.
	struct {
		int old, now;
	} cases[] = {{3, 3}, {4, 6}, {40, 42}, {41, 47}, {43, 47}, {44, 49}, {48, 49}, {49, 49}, {300, 300}};
	for (auto [old, now] : cases) {
		Progress().GuideID = old;
		// 0 asks for the conversion; the first Enter has to leave a mark that it is done.
		Progress().ResetGuideTimes = 0;
		Enter();
		EXPECT_EQ(Progress().GuideID, now) << old;
		// A second conversion would show here: 40 is now 42, which lies among the steps that move
		// to 47.
		Enter();
		EXPECT_EQ(Progress().GuideID, now) << old << " again";
	}
}

TEST_F(EnterGameModuleTest, AnInterruptedTutorialGoesOnUpToItsLastWord) {
	// 50 and 113 are the numbers that follow the last steps, 49 and 112, so nothing is left to be
	// shown there.
	struct {
		int step;
		bool goesOn;
	} cases[] = {{22, true}, {49, true}, {50, false}, {112, true}, {113, false}};
	for (auto [step, goesOn] : cases) {
		Progress().GuideID = step;
		// The steps above 100 belong to the invasion of the home and need one under way.
		PlayerData::Me->homeInvasion->InvasionIsHappen = step > 100;
		Enter();
		EXPECT_EQ(bool(GuidePanel::Me), goesOn) << step;
		// A panel left open would keep GuidePanel::Me set and answer for the next case.
		LoadPanel::ClosePanel("GuidePanel");
		game.Pass(0.1);
	}
}

TEST_F(EnterGameModuleTest, AnInterruptedTutorialOfAFeatureOpensItsScreen) {
	const std::pair<int, const char *> cases[] = {{206, "LostLandExplorePanel"},
	                                              {301, "ArtifactShowPanel"},
	                                              {401, "ForeverEquipMainPanel"},
	                                              {501, "ArmorMiningPanel"}};
	PlayerData::Me->ThisLostLandInfo->IsEndExplore = false;
	PlayerData::Me->mainTaskInfo->TaskID = 18; // the show room's second case can be opened
	for (auto [step, screen] : cases) {
		Progress().GuideID = step;
		TheHero().MoveState.MapID = MapIds::Home;
		Enter();
		game.Pass(0.1);
		EXPECT_TRUE(LoadPanel::PanelIsActive(screen)) << step;
		EXPECT_EQ(Progress().GuideID, step);
		// What this step opened is closed again, the tutorial first, so the next step cannot
		// profit from it.
		for (const char *open : {"GuidePanel", "ScienceCityPanel", screen}) LoadPanel::ClosePanel(open);
		game.Pass(0.1);
	}
}

} // namespace
