/*
 * Drives the conditions of tasks by their type numbers and checks how far a running main task and
 * an achievement with the same condition get. A case writes one row for each of the two, clears
 * the player, fills the records it needs and then calls an update function of TaskbarModule. Some
 * updates carry the event in their arguments and others look at what the records hold, so the
 * records have to be filled before the call. The second test does the same for tasks tied to an
 * exploration map, whose state lies in OutMapSystem and in the records of map widgets.
 */
#include "engine/base/Texts.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/Backpack.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/HeroInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/achievement_role_function.h"
#include "tables/equipment_def.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

using T = TaskbarModule;

// Holds the small tables that the cases refer to and helpers that write straight into the player's
// records. The helpers call no update themselves, so a case decides which update sees the change.
class TaskConditionsTest : public testing::Test {
protected:
	Game game;
	// Both pieces share name_id 2 and differ in stars. The cases of type 67 ask for name 2 with 2
	// stars: piece 21 with 1 star is too little, piece 23 with 3 stars is enough.
	OnlyRows pieces{CSV::equipment_def::ms_table, R"([{"id": 21, "name_id": 2, "equip_star": 1},
		{"id": 23, "name_id": 2, "equip_star": 3}])"};
	// The cases of type 201 ask for a kind of event: event 9 has event_type 4 and meets a para1 of
	// 4, while event 8 has no row here and leaves the progress at 0.
	OnlyRows events{CSV::instance_event_def::ms_table, R"([{"id": 9, "event_type": 4}])"};
	// These are the places where snares can lie in scene 1001. The case of type 77 lays them at
	// 31, 33 and 34 and asks for 2 in that scene.
	OnlyRows scenes{CSV::instance_def::ms_table, R"([{"id": 1001, "trap_id": [31, 32, 33, 34]}])"};

	// These accessors go through PlayerData at each call and keep nothing, so they still lead to
	// the current player after a case has cleared the data.
	static ExplorationSchedule &Schedule() { return *PlayerData::Me->explorationSchedule; }
	static EventHappenTimes &Times() { return *PlayerData::Me->eventHappenTimes; }
	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }
	static ProgressInfo &Furnace() { return *PlayerData::Me->progressInfo; }
	static LostLandInfo &LostLand() { return *PlayerData::Me->ThisLostLandInfo; }
	static std::vector<std::string> &Stars() { return PlayerData::Me->homeInvasion->ScoringStarList; }

	// The type of the record is deduced from the argument, so callers can name the fields they
	// need and leave the others at their defaults.
	template<class Record> static auto New(Record record) { return std::make_shared<Record>(std::move(record)); }
	// Adds a new entry without merging it into one of the same id, so two calls make two entries.
	// Type 222 relies on this to sum a whole kind of prop: 3 of id 1 and 1 of id 2 give 4.
	static void Own(int type, int id, int num) {
		PlayerData::GetbackpackInfo()->PropList.push_back(New(PropInfo{.ID = id, .Type = type, .Num = num}));
	}
	// Lays one snare of the same kind at each place given, with the id of the place as the key:
	// SetSnares(1, 31, 33, 34) fills the keys "31", "33" and "34".
	static void SetSnares(int kind, auto... places) {
		((PlayerData::Me->snaresSystem->PlaceSnaresDic[AsText(places)] = New(Snares{.ID = kind})), ...);
	}
	static void Herd(int id, int num) { PlayerData::Me->RaceDic[AsText(id)] = New(RaceInfo{.ID = id, .Num = num}); }
	// The case of type 225 sets 2 layers and level 3 here and is met by a para1 of 23.
	static void Trial(int layers, int level) {
		PlayerData::Me->handyManSystem->Layers = layers;
		PlayerData::Me->handyManSystem->TrialLv = level;
	}
	// The key is fixed, so a second call would replace the first visit. This state belongs to
	// OutMapSystem and not to the player's own data.
	static void Visited(int unit, int times) {
		OutMapSystem::Instance->EventDataDic["1"] = New(OutMapUnitData{.UseTimes = times, .ID = unit});
	}
};

} // namespace

/// A task and an achievement with the same condition, each as "progress:state" after something has happened.
TEST_F(TaskConditionsTest, EachIsMetByWhatItNames) {
	// The two results stand apart because the same event often moves just one of the pair. With
	// type 3 and three pieces owned, an update that reports 1 piece brings the task to 3, as it
	// counts what is owned, but the achievement to 1, as it adds up what is reported.
	struct Case {
		int type;
		// Parameters that a case leaves out are 0, and they are written into the rows as 0 too.
		std::array<int, 5> para;
		// Goes into the row of the task alone. In types 3 to 6 a 1 makes the task count reported
		// events instead of what the records already hold: the three pieces of type 3 then give 1
		// and not 3. Type 250 is the other way round: with 1 the report by itself does nothing and
		// the list of finished events decides.
		int new_flag;
		// Runs after the player has been cleared and the task and achievement are in place;
		// anything set up earlier would be lost.
		std::function<void()> happens;
		// State 1 means still running and 2 means reached. The number before it may stay 0 in a
		// reached condition, since many types are simply met or not met and count nothing.
		const char *task, *achievement;
	} cases[] = {
	    {1, {1104}, 0, [] { T::UpdateTaskbarState_Type1(1004); }, "0:1", "0:1"},
	    {1, {1104}, 0, [] { T::UpdateTaskbarState_Type1(1104); }, "0:2", "0:2"},
	    {2, {1001}, 0, [] { Schedule().PassSceneID = {1001}, T::UpdateTaskbarState_Type2(); }, "0:2", "0:2"},
	    {3, {0, 100, 5, 3}, 0, [] { Own(100, 5, 3), T::UpdateTaskbarState_Type3(100, 5, 1); }, "3:2", "1:1"},
	    {3, {0, 100, 5, 3}, 1, [] { Own(100, 5, 3), T::UpdateTaskbarState_Type3(100, 5, 1); }, "1:1", "1:1"},
	    {3, {0, 100, 5, 3}, 0, [] { Own(100, 5, 3), T::UpdateTaskbarState_Type3_2(); }, "3:2", "0:1"},
	    {4, {8, 9}, 0, [] { Schedule().PassEventID = {9}, T::UpdateTaskbarState_Type4(); }, "0:2", "0:2"},
	    {4, {9, 0, 0, 1}, 1, [] { Schedule().PassEventID = {9}, T::UpdateTaskbarState_Type4(); }, "0:1", "0:2"},
	    {4, {9, 0, 0, 1}, 1, [] { T::UpdateTaskbarState_Type4(9); }, "1:2", "0:1"},
	    {5, {0, 1, 7, 5}, 0, [] { Own(1, 7, 5), T::UpdateTaskbarState_Type5(1, 7, 2); }, "5:2", "2:1"},
	    {5, {0, 1, 7, 5}, 1, [] { Own(1, 7, 5), T::UpdateTaskbarState_Type5(1, 7, 2); }, "2:1", "2:1"},
	    {5, {0, 1, 7, 5}, 0, [] { Own(1, 7, 5), T::UpdateTaskbarState_Type5_2(); }, "5:2", "0:1"},
	    {5, {0, 1, 7, 5}, 0, [] { Own(1, 7, 5), T::UpdateTaskbarState_Type5(1, 8, 9); }, "0:1", "0:1"},
	    {6, {12}, 0, [] { Schedule().KillBossID = {12}, T::UpdateTaskbarState_Type6(); }, "0:2", "0:2"},
	    {6, {12, 0, 0, 2}, 1, [] { T::UpdateTaskbarState_Type6(12); }, "1:1", "0:1"},
	    {7, {0, 0, 0, 0, 9}, 0, [] { Schedule().PassEventID = {9}, T::UpdateTaskbarState_Type7(); }, "0:1", "0:2"},
	    {7, {}, 0, [] { T::UpdateTaskbarState_Type7(); }, "0:1", "0:2"},
	    {7, {8}, 0, [] { T::UpdateTaskbarState_Type7(); }, "0:1", "0:1"},
	    {8, {3}, 0, [] { Schedule().KillResourceMonsterNum = 4, T::UpdateTaskbarState_Type8(); }, "0:1", "4:2"},
	    {9, {3}, 0, [] { Schedule().PassResourceMapTimes = 2, T::UpdateTaskbarState_Type9(); }, "0:1", "2:1"},
	    {62, {0, 5, 1, 3}, 0, [] { T::UpdateTaskbarState_Type62(5, 1, 3); }, "3:2", "0:1"},
	    {63, {}, 0, [] { T::UpdateTaskbarState_Type63(); }, "0:2", "0:1"},
	    {63, {}, 0, [] { T::UpdateTaskbarState_Type63_2(); }, "0:1", "0:1"},
	    {64, {0, 0, 2, 1}, 0, [] { SetSnares(2, 31), T::UpdateTaskbarState_Type64(0); }, "1:2", "0:1"},
	    {64, {0, 0, 2, 1}, 1, [] { SetSnares(2, 31), T::UpdateTaskbarState_Type64(0); }, "0:1", "0:1"},
	    {64, {0, 0, 0, 1}, 1, [] { T::UpdateTaskbarState_Type64(2); }, "1:2", "1:2"},
	    {66, {0, 7}, 0, [] { T::UpdateTaskbarState_Type66(1001, 7); }, "0:2", "0:1"},
	    {66, {1002, 0}, 0, [] { T::UpdateTaskbarState_Type66(1001, 7); }, "0:1", "0:1"},
	    {67, {2, 2}, 0, [] { T::UpdateTaskbarState_Type67(21); }, "0:1", "0:1"},
	    {67, {2, 2}, 0, [] { T::UpdateTaskbarState_Type67(23); }, "0:2", "0:2"},
	    {68, {5, 2, 3}, 0, [] { Herd(5, 2), T::UpdateTaskbarState_Type68(); }, "0:2", "0:1"},
	    {68, {5, 3, 3, 2}, 0, [] { T::UpdateTaskbarState_Type68(); }, "0:1", "0:1"}, // no such herd
	    {70, {1, 0, 6, 1, 1}, 1, [] { T::UpdateTaskbarState_Type70(6, 1); }, "1:2", "0:1"},
	    {70, {1, 0, 6, 2, 1}, 0, [] { T::UpdateTaskbarState_Type70(6, 1); }, "0:1", "0:1"},
	    {70, {1, 0, 6, 2, 0}, 0, [] { T::UpdateTaskbarState_Type70(0, 0); }, "0:2", "0:1"}, // fewer than two stand
	    {71, {1, 4, 3}, 1, [] { T::UpdateTaskbarState_Type71(1, 4, 3); }, "0:2", "0:1"},
	    {71, {1, 4, 3}, 0, [] { Stars().push_back("4_3"), T::UpdateTaskbarState_Type71(0, 0, 0); }, "0:2", "0:1"},
	    {72, {0, 1, 7, 2}, 0, [] { T::UpdateTaskbarState_Type72(1, 7, 2); }, "2:2", "2:2"},
	    {73, {2}, 0, [] { Furnace().AddPowerTimes = 2, T::UpdateTaskbarState_Type73_75(73); }, "2:2", "2:2"},
	    {74, {2}, 0, [] { LostLand().ExploreTimes = 1, T::UpdateTaskbarState_Type73_75(74); }, "1:1", "1:1"},
	    {76, {2}, 0, [] { TheHero().NowOpenChapterID = 2, T::UpdateTaskbarState_Type76(); }, "2:2", "2:2"},
	    {77, {1001, 0, 0, 2}, 0, [] { SetSnares(1, 31, 33, 34), T::UpdateTaskbarState_Type77(); }, "2:2", "2:2"},
	    {100, {}, 0, [] { T::UpdateTaskbarState_Type100_120(100); }, "0:1", "0:1"},
	    {100, {}, 0, [] { Schedule().IsShowButterfly = true, T::UpdateTaskbarState_Type100_120(100); }, "0:2", "0:2"},
	    {104, {}, 0, [] { T::UpdateTaskbarState_Type100_120(104); }, "0:2", "0:2"},
	    {116, {3}, 0, [] { PlayerData::Me->monsterCryptInfo->Lv = 3, T::UpdateTaskbarState_Type116(); }, "0:2", "0:2"},
	    {121, {-5}, 0, [] { T::UpdateTaskbarState_Type121(-5); }, "0:2", "0:2"},
	    {200, {9, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(9); }, "1:2", "1:2"},
	    {201, {4, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(9); }, "1:2", "1:2"},
	    {201, {4, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(8); }, "0:1", "0:1"},      // no such event
	    {201, {1, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(702350); }, "1:2", "1:2"}, // a hare of the winter
	    {201, {1, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(702340); }, "1:2", "1:2"}, // its snowman
	    {201, {9, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(702344); }, "1:2", "1:2"},
	    {201, {5, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(702366); }, "0:1", "0:1"}, // opens a chest
	    {201, {5, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type200_201(702363); }, "1:2", "1:2"}, // picks
	    {202, {0, 0, 0, 2}, 0, [] { T::UpdateTaskbarState_Type202_232(202); }, "1:1", "1:1"},
	    {239, {0, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type202_232(239); }, "1:2", "1:2"},
	    {205, {100, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type205(100); }, "1:2", "1:2"},
	    {221, {2}, 0, [] { PlayerData::Me->HomeEggsInfo->StateID = 3, T::UpdateTaskbarState_Type221(); }, "2:2", "2:2"},
	    {222, {100, 0, 0, 4}, 0, [] { Own(100, 1, 3), Own(100, 2, 1), T::UpdateTaskbarState_Type222(); }, "4:2", "4:2"},
	    {223, {100, 0, 0, 4}, 0, [] { T::UpdateTaskbarState_Type223(100, 3); }, "3:1", "3:1"},
	    {225, {23}, 0, [] { Trial(2, 3), T::UpdateTaskbarState_Type225(); }, "0:2", "0:2"},
	    {233, {2}, 0, [] { TheHero().StrengthenLv = 2, T::UpdateTaskbarState_Type233(); }, "0:2", "0:2"},
	    {237, {11001, 1}, 0, [] { T::UpdateTaskbarState_Type237(); }, "0:1", "0:1"},
	    {242, {6, 2}, 0, [] { Visited(6, 2), T::UpdateTaskbarState_Type242(); }, "0:2", "0:1"},
	    {243, {2, 0, 0, 1}, 0, [] { Times().PVPTimes = 1, T::UpdateTaskbarState_Type243(1); }, "0:1", "0:2"},
	    {243, {1, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type243(1); }, "1:2", "0:1"},
	    {249, {2, 0, 0, 1}, 0, [] { T::UpdateTaskbarState_Type249(3); }, "1:2", "0:1"}, // a better result will do
	    {246, {100001, 6, 1}, 0, [] { T::UpdateTaskbarState_Type246(6); }, "0:1", "0:1"},
	    {250, {3}, 0, [] { T::UpdateTaskbarState_Type250(3); }, "1:2", "0:2"},
	    {250, {3}, 1, [] { T::UpdateTaskbarState_Type250(3); }, "0:1", "0:2"},
	    {250, {3}, 1, [] { Times().FinishCipherEvents = {3}, T::UpdateTaskbarState_Type250(3); }, "0:2", "0:2"},
	    {1000, {4}, 0, [] { Schedule().Task1000RecordsList = {4}, T::UpdateTaskbarState_Type1000(); }, "0:2", "0:2"},
	    {65, {}, 0, [] { T::UpdateTaskbarState_Type202_232(65); }, "0:1", "0:1"}, // nothing moves these
	};
	int number = 0;
	for (auto &one : cases) {
		std::string para;
		// All five parameters are written, so the first case yields type_para1 as 1104 and the
		// other four as 0.
		for (int i = 0; i < 5; i++) para += Format(", \"type_para{0}\": {1}", i + 1, one.para[i]);
		// The two rows differ only in the word before "_type", so it is left out here and put
		// between the halves below, giving "task_type" in one table and "achievement_type" in the
		// other.
		std::string row = R"([{"id": 900, ")", type = "_type\": " + AsText(one.type) + para;
		OnlyRows tasks(CSV::maintask_def::ms_table,
		               row + "task" + type + ", \"new_flag\": " + AsText(one.new_flag) + "}]");
		OnlyRows achievements(CSV::achievement_role_function::ms_table, row + "achievement" + type + "}]");
		// Wipes what the case before has left, such as owned props or passed scenes, which would
		// otherwise count for this one. The references below are taken after it, so they point
		// into the data that the case changes.
		PlayerData::Clear();
		MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
		// TaskType is the same in all cases, so the condition under test can come only from the
		// task_type of the row.
		task.TaskID = 900, task.TaskState = MainTaskInfo::Runs, task.TaskType = MainTaskInfo::OfBook;
		// The key is the id as text and has to match the id of the row, for that is how an
		// achievement and its record find each other.
		auto &achievement = PlayerData::Me->TaskbarDic["900"] = New(TaskbarNature{.TaskbarID = 900});
		one.happens();
		// The number counts from 0 in the order of the list, which tells apart the many cases that
		// share a type.
		std::string name = Format("case {0} of type {1}", number++, one.type);
		EXPECT_EQ(Format("{0}:{1}", task.FinishNum, task.TaskState), one.task) << name;
		EXPECT_EQ(Format("{0}:{1}", achievement->FinishNum, achievement->FinishState), one.achievement) << name;
	}
}

// Rows 1 to 3 name map 100001 as their goal. The records of that map are added step by step, and
// each step is checked before and after, so the order of the blocks matters.
TEST_F(TaskConditionsTest, TasksOfExplorationMapsLookAtTheirMap) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([
		{"id": 1, "goal_id": 100001, "task_type": 245, "type_para1": 7, "type_para2": 2},
		{"id": 2, "goal_id": 100001, "task_type": 200, "type_para1": 9, "type_para4": 1},
		{"id": 3, "goal_id": 100001, "task_type": 201, "type_para1": 9, "type_para4": 1},
		{"id": 13300019, "task_type": 200, "type_para1": 1, "type_para4": 2}])");
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	// Starts the given task afresh with a progress of 0, lets something happen and returns
	// "progress:state". Only the task is reset; widgets, the map and the hero's place stay as the
	// lines before have left them.
	auto progress = [&](int id, auto happens) {
		task.TaskID = id, task.TaskState = MainTaskInfo::Runs, task.TaskType = MainTaskInfo::OfBook, task.FinishNum = 0;
		happens();
		return Format("{0}:{1}", task.FinishNum, task.TaskState);
	};
	auto useWidget = [] { T::UpdateTaskbarState_Type245(7); };
	EXPECT_EQ(progress(1, useWidget), "0:1") << "nothing is known of it";
	// The widget is filed under a key that joins 2 and the id of the goal map, then under its own
	// id 7, which is para1 of the row.
	auto widget = PlayerData::Me->MapWidgetDic["2_100001"]["7"] = std::make_shared<MapWidgetNature>();
	// Para2 of row 1 asks for 2 uses, so this number is just enough.
	widget->finishTimes = 2;
	EXPECT_EQ(progress(1, useWidget), "2:2");

	EXPECT_EQ(progress(2, T::UpdateTaskbarState_Type200_2), "0:1") << "he has not been there";
	// Until the map has an entry under its id there is nothing to look up, and the task has to
	// stay at 0 without failing.
	auto map = OutMapSystem::Instance->OutMapDic["100001"] = std::make_shared<OutMapData>();
	map->PassEventID = {9};
	EXPECT_EQ(progress(2, T::UpdateTaskbarState_Type200_2), "1:2");

	auto passFive = [] {
		// The row names event 1 and asks for two. Event 1 is reported once, so at least one of the
		// other ids has to count as well for the progress to reach 2.
		for (int event : {1, 3000016, 3000017, 3000021}) T::UpdateTaskbarState_Type200_201(event);
	};
	EXPECT_EQ(progress(13300019, passFive), "2:2") << "any of five events counts";

	// The checks above passed without moving the hero; for row 3 he is put on the map first.
	TheHero().MoveState.MapID = 100001;
	// Event 9 is still in the map's PassEventID from above, yet that must not meet row 3 of type
	// 201 while the map is unfinished.
	map->isFinish = false;
	EXPECT_EQ(progress(3, T::UpdateTaskbarState_Type200_2), "0:1");
	map->isFinish = true;
	EXPECT_EQ(progress(3, T::UpdateTaskbarState_Type200_2), "1:2") << "he beat its last enemy before he was asked to";
}
