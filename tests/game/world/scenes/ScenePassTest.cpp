/*
 * Checks what follows when the tasks of a scene are done: the hint that the scene is passed, the
 * rewards, the renewal of resource maps, the growth of systems and the telling of riddles. A test
 * reports events through ScenePassModule::EventPass or taps the interface with text commands, then
 * reads the outcome from the saved records and from the panels that are open. Where exact numbers
 * matter, it first puts its own rows into a table. Time has to pass between an event and a look at
 * the hint, because the hint opens in a later frame.
 */
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/world/GameEventData.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/tasks/ScenePassHintPanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/drop_def.h"
#include "tables/instance_def.h"
#include "tables/instance_disorder_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_grow.h"
#include "tables/riddle_event_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class ScenePassTest : public OnTheMaps {
protected:
	// It ends with a slash so that a task id can be appended to name the row of that task.
	static inline const std::string Rows = "SceneTaskPanel/Task/Scroll View/Viewport/Content/";
	// Reports the event in type_para1 as often as type_para4 asks. It walks the table and not the
	// hero's task list, so it also works for a scene he is not in. A row with a count of 0 reports
	// nothing.
	static void DoTasksOf(int scene) {
		for (auto &task : CSV::maintask_def::ms_table)
			for (int i = 0; task.goal_id() == scene && i < task.type_para4(); i++)
				ScenePassModule::EventPass(task.type_para1());
	}
	static int Passes(int scene) { return Progress().PassSceneNumDic[AsText(scene)]; }
};

// Covers both ways of noticing: the tasks are finished while he stands in the scene, or from the
// world map, so that the hint is due when he enters.
TEST_F(ScenePassTest, IsCountedAndShownOnceWhoeverNoticesItFirst) {
	for (int scene : {1001, 1002}) {
		bool isHere = scene == Whereabouts().MapID;
		if (!isHere) Enter(MapIds::WorldMap);
		DoTasksOf(scene);
		if (!isHere) Enter(scene);
		game.Pass(0.1);
		Do("tap ScenePassHintPanel/Button");
		EXPECT_TRUE(IsOpen("ScenePassHintPanel")) << "nobody taps it away before he has seen it";
		// The hint names the scene that follows, which here has the next higher id: 1002 after
		// 1001.
		Do("until \"" + GetSceneInfo::GetSceneName(scene + 1) + "\"");
		Tidy();
		// Everything is done a second time, handed in and entered again. The hint must stay away
		// and the count must stay at 1.
		DoTasksOf(scene);
		for (auto &task : *SceneTasks::Of(scene)) SceneTasks::HandIn(*task);
		Enter(scene);
		EXPECT_FALSE(IsOpen("ScenePassHintPanel") || IsSeen("SceneMapPanel/TaskData"));
		EXPECT_EQ(Passes(scene), 1);
	}
	EXPECT_EQ(Progress().PassSceneID, (std::vector{1001, 1002}));
	// Passing these two scenes unlocks no speed by chapter, so the dictionary is still empty. The
	// next call, with ByAnything, creates the entry "1" that is read below.
	SceneEventSpeed::UpdateSpeed(SceneEventSpeed::ByChapter);
	EXPECT_TRUE(GameInfoData::Me->eventSpeedUpInfoDic.empty());
	SceneEventSpeed::UpdateSpeed(SceneEventSpeed::ByAnything);
	EventSpeedUpInfo &speeds = *GameInfoData::Me->eventSpeedUpInfoDic["1"];
	EXPECT_EQ(speeds.UnLockIndex, 1);
	// With UnLockIndex 1, the choice 1 gives the factor 1.5. The choice 0 and the choice 9, which
	// lies beyond what is unlocked, both give the plain factor 1.
	for (auto [chosen, factor] : {std::pair{0, 1.0f}, {1, 1.5f}, {9, 1.0f}}) {
		speeds.SetIndex = chosen;
		EXPECT_EQ(SceneEventSpeed::GetSpeedPara(1), factor);
	}
}

TEST_F(ScenePassTest, WhoeverWasTakenAwayAtOnceIsToldWhenHeIsBack) {
	DoTasksOf(1001);
	ASSERT_TRUE(IsPassed(1001));
	Enter(MapIds::WorldMap);
	// No time has passed between the last task and the departure, so the hint was not shown and
	// 1001 is not yet noted as shown.
	ASSERT_FALSE(Has(Progress().ShowPassUIIDs, 1001));
	// The first return opens the hint that is still owed, the second one must not.
	for (bool isFirst : {true, false}) {
		Enter(1001);
		game.Pass(0.1);
		EXPECT_EQ(IsOpen("ScenePassHintPanel"), isFirst);
		Tidy();
	}
}

TEST_F(ScenePassTest, OnlyAPlaceThatTheMapShowsIsANewOne) {
	constexpr int Cave = 1011; // it is reached through the quarry
	Progress().PassSceneID = {1004, 1005, 1010};
	// Each case opens the hint for a scene and looks for the name of the next one. 1006 is named
	// in chapter 2 but not in chapter 1, while 1011 is not named even in chapter 2.
	for (auto [scene, chapter, isNamed] :
	     {std::tuple{1004, 1, true}, {1005, 1, false}, {1005, 2, true}, {Cave - 1, 2, false}}) {
		TheHero().NowOpenChapterID = chapter;
		Open<ScenePassHintPanel>()->Init(scene);
		// The command returns a value when it fails, so a value means that the name did not appear
		// in time.
		bool isMissing = hand.Do("until \"" + GetSceneInfo::GetSceneName(scene + 1) + "\" 1").has_value();
		EXPECT_EQ(!isMissing, isNamed) << scene << ' ' << chapter;
		LoadPanel::ClosePanel("ScenePassHintPanel");
	}
}

TEST_F(ScenePassTest, ATaskPaysOnce) {
	int biscuits = BackpackModule::GetPropNum(100, 10);
	Do("tap SceneMapPanel/TaskData");
	// The event comes while the list is open, so the open list has to follow: the task goes to 1/1
	// without being opened again.
	ScenePassModule::EventPass(9); // while he reads what is to do
	Do("see SceneMapPanel/TaskData/Text (1/1)");
	// The reward is asked for three times, by two taps and one direct call, but the biscuits rise
	// by 2 just once.
	Do("tap [" + Rows + "1100100]");
	Do("tap [" + Rows + "1100100]");
	SceneTasks::HandIn(*MapInfoModule::FindSceneTask(1001, 1100100));
	EXPECT_EQ(BackpackModule::GetPropNum(100, 10), biscuits + 2);
	Do("see SceneTaskPanel/T2 (1/3)");
	// Counted from 0 this is the last of the three places: a task that was handed in sinks below
	// the open ones.
	EXPECT_EQ(At(Rows + "1100100")->Order(), 2);
	Do("see SceneMapPanel/TaskData/Text (0/1)");
}

// Tasks to hand in come first, then open ones by their share of progress, then those handed in.
// The five tasks that keep a row cover these states, and the sixth loses its row.
TEST_F(ScenePassTest, TasksAreOrderedByStateAndProgressAndOneWithoutARowIsDropped) {
	ChangedRows rows(CSV::maintask_def::ms_table, R"([{"id": 901, "goal_id": 7, "is_use": 1, "type_para4": 4},
		{"id": 902, "goal_id": 7, "is_use": 1, "type_para4": 4}, {"id": 903, "goal_id": 7, "is_use": 1, "type_para4": 4},
		{"id": 904, "goal_id": 7, "is_use": 1, "type_para4": 4}, {"id": 905, "goal_id": 7, "is_use": 1, "type_para4": 4, "task_type": 69},
		{"id": 906, "goal_id": 7, "is_use": 1}])");
	MapInfoModule::InitSceneTask(7);
	// After both calls each task must still be in the list once, as the expected text shows.
	MapInfoModule::InitSceneTask();
	auto task = [](int id) { return MapInfoModule::FindSceneTask(7, id); };
	task(901)->TaskState = MainTaskInfo::HandedIn;
	task(902)->FinishNum = 1;
	task(903)->FinishNum = 3;
	task(904)->TaskState = MainTaskInfo::Done;
	// More than the 4 that are needed, to show that the text is capped at 4/4.
	task(904)->FinishNum = 5;
	// The id 999 has no row, so the task is left out of the list. This comes last because the task
	// can no longer be found as 906 afterwards.
	task(906)->TaskID = 999;
	std::string text;
	for (auto &next : *SceneTasks::Of(7))
		text += Format("{0}:{1} ", next->TaskID, SceneTasks::GetTaskProgressString(*next));
	// 904 is done, 903 and 902 follow with 3 and 1 of 4, and 905 has nothing yet. Task type 69 is
	// shown out of 1 although its row says 4. 901 is handed in and has no progress text.
	EXPECT_EQ(text, "904:4/4 903:3/4 902:1/4 905:0/1 901: ");
}

TEST_F(ScenePassTest, AResourceMapPaysMoreEachTimeAndBeginsAnewWhenTheHeroHasLeft) {
	ChangedRows noChance(CSV::monster_grow::ms_table, // neither births nor deaths on the day that passes
	                     R"([{"id": 51091, "breed_season_para": [-1, -1, -1, -1], "die_probability": 0}])");
	// Both drops of the map are fixed at 100 pieces, so whatever goes beyond 100 is the bonus for
	// repeated passing.
	ChangedRows drops(
	    CSV::drop_def::ms_table,
	    R"([{"id": 96000, "item_type": [1], "item_id": [10000], "max_rand_pos": [10000], "min_item_num": [100], "max_item_num": [100]}])");
	ChangedRows maps(CSV::instance_disorder_def::ms_table, R"([{"id": 1, "first_drop": 96000, "normal_drop": 96000}])");
	// Passes the map and returns how many pieces that brought. Called again before a renewal it
	// brings 0, because the tasks are already done.
	auto pass = [&] {
		Enter(10002);
		int before = BackpackModule::GetPropNum(1, 10000);
		DoTasksOf(10002);
		Tidy();
		return BackpackModule::GetPropNum(1, 10000) - before;
	};
	EXPECT_EQ(pass(), 100 + 110);
	EXPECT_FALSE(SceneTasks::HasRewards(10002)) << "its renewal would forget them";
	EXPECT_EQ(pass(), 0);
	EXPECT_EQ(PlayerData::Me->resourceMapInfo->Map_1_Num, 0);

	Monster::KillMonster(51091, 0);
	// A renewal needs time to have gone by, here 25 hours, and also that the hero is elsewhere.
	// The first update therefore changes nothing and the one from the world map renews.
	World().TheWorldTimeLong += 25 * 3600;
	ResourceMapMoudle::UpdateResourceMap_1();
	EXPECT_TRUE(IsPassed(10002)) << "not under his feet";
	Enter(MapIds::WorldMap);
	ResourceMapMoudle::UpdateResourceMap_1();
	// The renewal forgets both the pass and the beaten herd, so both can happen again.
	EXPECT_FALSE(IsPassed(10002) || Has(Progress().PassEventID, 51091));
	EXPECT_EQ(PlayerData::Me->resourceMapInfo->Map_1_Num, 1);
	EXPECT_EQ(Monster::GetRaceNum(51091), 4);
	// The bonus goes on growing across the renewal: after 100 and 110 the next payment is 120.
	EXPECT_EQ(pass(), 120);
	// The count of passes outlasts the renewal. The call that brought nothing did not add to it.
	EXPECT_EQ(Passes(10002), 2);
}

TEST_F(ScenePassTest, WhatWasEarnedOnAResourceMapOutlastsItsRenewal) {
	Enter(10002);
	MainTaskInfo &done = *SceneTasks::Of(10002)->front();
	// Type, id and amount are copied out before the renewal, so nothing below reads the task after
	// it.
	int type = done.Row()->reward_auxiliary_type()[0], id = done.Row()->reward_auxiliary_id()[0];
	int reward = done.Row()->reward_auxiliary_num()[0], before = BackpackModule::GetPropNum(type, id);
	// The task is done but not handed in. The renewal has to pay the reward itself before the task
	// begins anew.
	done.TaskState = MainTaskInfo::Done;
	Enter(MapIds::WorldMap);
	World().TheWorldTimeLong += 25 * 3600;
	ResourceMapMoudle::UpdateResourceMap_1();
	EXPECT_EQ(BackpackModule::GetPropNum(type, id) - before, reward);
	EXPECT_FALSE(SceneTasks::HasRewards(10002));
}

TEST_F(ScenePassTest, LevelsEndAt120AndEveryTenthGivesMoreOfWhatIsRare) {
	constexpr auto Monsters = SystemEnum::变异笔记;
	// A system begins at level 1, as the untouched one at the end shows. 8 more make 9, which is
	// still short of the tenth level; one more reaches it and the factor becomes 1.5.
	SystemGrowsModule::SystemGrows(Monsters, 2, 8);
	EXPECT_EQ(SystemGrowsModule::SystemRareDropPara(Monsters, 2), 1);
	SystemGrowsModule::SystemGrows(Monsters, 2, 1);
	EXPECT_EQ(SystemGrowsModule::SystemRareDropPara(Monsters, 2), 1.5f);
	// 10 and 500 would be 510, but the level stops at 120.
	SystemGrowsModule::SystemGrows(Monsters, 2, 500);
	EXPECT_EQ(SystemGrowsModule::GetSystemGrowsData(Monsters, 2)->Lv, 120);
	EXPECT_EQ(SystemGrowsModule::GetSystemGrowsData(SystemEnum::无序之境, 2)->Lv, 1);
}

// The scene is left twice, first with its tasks open and then with them done. Only the second time
// is the widget named in its row marked as used, and the exit panel shows another text.
TEST_F(ScenePassTest, LeavingARepeatableSceneThatIsDoneCompletesItsWidgetAndResetsIt) {
	ChangedRows scenes(CSV::instance_def::ms_table, R"([{"id": 1001, "success_part_respond_event_id": 110301}])");
	MapWidgetNature &hive = *MapInfoModule::AddMapWidgetNature(110301);
	for (bool isDone : {false, true}) {
		Enter(1001);
		if (isDone) DoTasksOf(1001);
		game.Pass(1);
		// What opens after a while is put away too, so that it does not cover the exit button.
		Tidy();
		game.Pass(3);
		Tidy();
		Do("tap SceneMapPanel/FunctionBtn/Export");
		EXPECT_EQ(Read("ExitPanel/Desc"), Word(isDone ? 2577 : 338));
		Do("tap ExitPanel/True");
		EXPECT_TRUE(IsOpen("WorldMapPanel"));
		EXPECT_EQ(hive.IsUse(), isDone);
		// Holds after both rounds. In the second it shows that leaving has reset the scene, since
		// its tasks had been finished.
		EXPECT_FALSE(IsPassed(1001) || ScenePassModule::TaskIsFinish(1001));
	}
}

TEST_F(ScenePassTest, ARiddleTellsAsMuchAsIsKnownAndMarksWhatIsNew) {
	OnlyRows riddles(CSV::riddle_event_def::ms_table,
	                 R"([{"id": 7, "riddle_name": "Tide", "instance_id": 1001, "summary_part1": "one",
		"unlock_tips1": "first?", "unlock_type_1": [8], "unlock1_para1": [9], "summary_part2": "two",
		"unlock_tips2": "second?", "unlock_type_2": [8], "unlock2_para1": [10], "summary_part3": "three"}])");
	Happened().PuzzelEventStart = {7};
	// Event 9 unlocks the second part and event 10 the third. The story ends with the tip for the
	// next locked part, or with the third part when nothing is locked.
	for (auto [event, story] : {std::pair{0, "one\nfirst?"}, {9, "one\ntwo\nsecond?"}, {10, "one\ntwo\nthree"}}) {
		if (event) ScenePassModule::EventPass(event);
		// Without an event there is nothing new and no red point. Reading the riddle takes the
		// point away again, so the next event has to bring it back.
		EXPECT_EQ(IsSeen("SceneMapPanel/TaskData/RedPoint"), event != 0);
		Do("tap SceneMapPanel/TaskData");
		Do("tap SceneTaskPanel/Tips/7");
		EXPECT_EQ(Read("SceneTaskPanel/Event/Desc"), story);
		Do("tap SceneTaskPanel/Ret");
		EXPECT_FALSE(IsSeen("SceneMapPanel/TaskData/RedPoint"));
	}
}

TEST_F(ScenePassTest, ASaveFromBeforeTheScenesGetsItsTasksAndWidgets) {
	// Both dictionaries are emptied before saving, so the loaded game has to fill them again for
	// the scene the hero stands in.
	Progress().SceneTaskDic.Clear();
	Enter(MapIds::WorldMap);
	PlayerData::Me->MapWidgetDic.Clear();
	Hero::IntoMap(1001);
	SaveAndRestart();
	game.Pass(0.1);
	EXPECT_TRUE(IsSeen("SceneMapPanel/TaskData"));
	EXPECT_TRUE(IsSeen("SceneMapPanel/Image/WidgetList/110002/Image"));
}

} // namespace
