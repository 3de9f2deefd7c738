/*
 * Follows events from the game through TaskbarModule to the achievements, the main task, the side
 * tasks and the tasks of an exploration map. The tests look at what a single update changes:
 * progress, state and the report shown to the player. Achievements need a record in TaskbarDic
 * besides their row, so tests that change the rows usually make the records anew before an event.
 * Where the hero stands decides which bag is counted, and several tests move him between home and
 * an exploration map for that. The last test plays sixteen days with the real rows to see that the
 * first two stages can be reached.
 */
#include "game/tasks/TaskEvents.h"

#include "engine/base/Texts.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "tables/achievement_role_def.h"
#include "tables/achievement_role_function.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/EnteredGame.h"

namespace {

// Adds short ways to read achievements and to make running tasks on top of a game that has been
// entered.
class TaskEventsTest : public EnteredGame {
protected:
	// The record must exist already, as the pointer is followed unchecked.
	static TaskbarNature &Achievement(int id) { return *PlayerData::Me->TaskbarDic[AsText(id)]; }
	// Each entry ends with a space, also the last one, which is why the expected texts do too.
	static std::string States(std::initializer_list<int> ids) {
		std::string text;
		for (int id : ids) text += Format("{0}:{1} ", Achievement(id).FinishNum, Achievement(id).FinishState);
		return text;
	}
	/// Rows of achievements that the game has entered.
	static void NewRecords() {
		PlayerData::Me->TaskbarDic.Clear();
		for (auto &row : CSV::achievement_role_function::ms_table)
			PlayerData::Me->TaskbarDic[AsText(row.id())] = std::make_shared<TaskbarNature>(TaskbarNature{row.id()});
	}
	// Returned by value, so tasks made from the same id count independently of each other.
	static MainTaskInfo Running(int id) {
		MainTaskInfo task;
		task.TaskID = id;
		task.TaskState = MainTaskInfo::Runs;
		task.TaskType = MainTaskInfo::OfBook;
		return task;
	}
	size_t Reports() {
		// Reports are told from other entries by the word they begin with.
		return std::ranges::count_if(events, [](auto &event) { return event.starts_with("成就"); });
	}
};

} // namespace

// State 1 runs, 2 is reached and 3 has had its reward taken. Progress may go on growing after
// that, but the state must not fall back and the report must not come again.
TEST_F(TaskEventsTest, AnAchievementIsReachedOnce) {
	ChangedRows rows(CSV::achievement_role_function::ms_table, R"([
		{"id": 901, "achievement_desc": "sleeper", "achievement_type": 202, "type_para4": 2},
		{"id": 902, "achievement_type": 5, "type_para2": 1, "type_para3": 7, "type_para4": 2},
		{"id": 903, "achievement_type": 77, "type_para1": 1001, "type_para4": 0}])");
	NewRecords();
	// Forgets what was noted while the game was entered, so the counts below start from 0.
	events.clear();
	// The row asks for 2, so the second sleep reaches it and the third only adds to the number.
	for (int i = 0; i < 3; i++) TaskbarModule::UpdateTaskbarState_Type202_232(202);
	EXPECT_EQ(States({901}), "3:2 ") << "it goes on counting";
	ASSERT_EQ(Reports(), 1u);
	EXPECT_EQ(std::ranges::count(events, "成就任务完成|任务名|sleeper"), 1);

	PlayerData::Me->TaskbarDic.Erase("902"); // a row that has come since the game was entered
	// Three times 2 props make 6, although the record was erased before: the first update has to
	// make it again.
	for (int i = 0; i < 3; i++) TaskbarModule::UpdateTaskbarState_Type5(1, 7, 2);
	EXPECT_EQ(States({902}), "6:2 ");
	EXPECT_EQ(Reports(), 1u) << "items come too often for a report";
	Achievement(902).FinishState = 3;
	TaskbarModule::UpdateTaskbarState_Type5(1, 7, 2);
	EXPECT_EQ(States({902}), "8:3 ") << "its reward was taken";

	TaskbarModule::UpdateTaskbarState_Type77();
	// Set by hand between two updates, so that the second one shows whether the number is
	// overwritten.
	Achievement(903).FinishNum = 3;
	TaskbarModule::UpdateTaskbarState_Type77();
	EXPECT_EQ(States({903}), "3:2 ") << "this one keeps what it had";

	TaskbarModule::SetTaskFinshState(904); // unknown
	EXPECT_FALSE(PlayerData::Me->TaskbarDic.Contains("904"));
}

// Para2 chooses the comparison of the current day with para3: 1 is equal, 2 is earlier and 3 is
// later. A para4 of 2 turns the answer round. Code 4 is no comparison and never holds, so turned
// round it holds on each day.
TEST_F(TaskEventsTest, DaysAreComparedInThreeWays) {
	struct {
		int code, days, opposite;
		const char *reached; ///< on day 0, 1 and 2
	} cases[] = {{1, 1, 0, "010"}, {2, 1, 0, "100"}, {3, 1, 0, "001"}, {1, 1, 2, "101"},
	             {3, 1, 2, "110"}, {4, 1, 0, "000"}, {4, 1, 2, "111"}};
	for (auto &one : cases) {
		std::string reached;
		OnlyRows rows(CSV::achievement_role_function::ms_table,
		              Format(R"([{"id": 901, "achievement_type": 69, "type_para2": {0}, "type_para3": {1},
		              "type_para4": {2}}])",
		                     one.code, one.days, one.opposite));
		for (int day = 0; day < 3; day++) {
			// New records for each day, because an achievement reached on one day would stay
			// reached on the next.
			NewRecords();
			// A few seconds into the day, so the day has to come from a division that drops the
			// rest: 86405 seconds are day 1.
			World().TheWorldTimeLong = day * 86400 + 5;
			TaskbarModule::UpdateTaskbarState_Type69();
			EXPECT_EQ(Achievement(901).FinishNum, day);
			// State 1 becomes the digit 0 and state 2 the digit 1, so three days give a text like
			// "010".
			reached += AsText(Achievement(901).FinishState - 1);
		}
		EXPECT_EQ(reached, one.reached) << one.code << " " << one.opposite;
	}
}

TEST_F(TaskEventsTest, AnEventReachesMainAndSideTasks) {
	// Each row asks for 9, far more than the test supplies, so the tasks keep running and their
	// numbers can be compared.
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([
		{"id": 1, "task_type": 202, "type_para4": 9}, {"id": 2, "task_type": 4, "type_para1": 9, "type_para4": 9, "new_flag": 1},
		{"id": 3, "task_type": 5, "type_para2": 1, "type_para3": 7, "type_para4": 9}])");
	auto &data = *GameInfoData::Me;
	// The dictionary and the caller share the same task, so changes made by an update can be read
	// from what is returned.
	auto side = [&](const char *list, int id) {
		return data.SideTaskDic[list] = std::make_shared<MainTaskInfo>(Running(id));
	};
	auto slept = side("1", 1), passed = side("2", 2);
	*PlayerData::Me->mainTaskInfo = Running(1);
	TaskbarModule::UpdateTaskbarState_Type202_232(202);
	// This call names no event and the next one names event 9. Row 2 has new_flag 1, and a
	// progress of 1 shows that just one of the two calls counted.
	TaskbarModule::UpdateTaskbarState_Type4();
	TaskbarModule::UpdateTaskbarState_Type4(9);
	EXPECT_EQ(PlayerData::Me->mainTaskInfo->FinishNum, 1);
	EXPECT_EQ(slept->FinishNum, 1);
	EXPECT_EQ(passed->FinishNum, 1) << "it counts the event that names it";

	// On an exploration map its tasks look at what is carried there; elsewhere they are left alone.
	auto there = std::make_shared<MainTaskInfo>(Running(3));
	OutMapSystem::Instance->sceneTaskList = {there};
	auto map = std::make_shared<OutMapData>();
	map->mainTaskInfo = Running(3);
	OutMapSystem::Instance->OutMapDic["100001"] = map;
	// Four props in the expedition's own bag are what both tasks of the map should arrive at.
	OutMapSystem::Instance->outBackpack.propList = {std::make_shared<PropInfo>(PropInfo{.ID = 7, .Type = 1, .Num = 4})};
	TaskbarModule::UpdateTaskbarState_Type5_2();
	EXPECT_EQ(there->FinishNum + map->mainTaskInfo->FinishNum, 0);
	TheHero().MoveState.MapID = 100001;
	TaskbarModule::UpdateTaskbarState_Type5_2();
	EXPECT_EQ(there->FinishNum, 4);
	EXPECT_EQ(map->mainTaskInfo->FinishNum, 4);
	TheHero().MoveState.MapID = 1001;

	// An update of any kind is enough to bring the first task; type 68 has nothing to do with it.
	PlayerData::Me->mainTaskInfo->TaskID = 0;
	TaskbarModule::UpdateTaskbarState_Type68();
	EXPECT_EQ(PlayerData::Me->mainTaskInfo->TaskID, 1) << "a game without a main task gets the first one";
}

TEST_F(TaskEventsTest, AnOpenedListCountsWhatIsOwnedNow) {
	OnlyRows tasks(CSV::maintask_def::ms_table,
	               R"([{"id": 3, "task_type": 5, "type_para2": 1, "type_para3": 7, "type_para4": 9}])");
	auto task = GameInfoData::Me->SideTaskDic["1"] = std::make_shared<MainTaskInfo>(Running(3));
	PlayerData::GetbackpackInfo()->PropList = {std::make_shared<PropInfo>(PropInfo{.ID = 7, .Type = 1, .Num = 5})};
	TheHero().MoveState.MapID = 100001; // the bag stays at home
	TaskbarModule::UpdateTaskbarState_Type5_2();
	EXPECT_EQ(task->FinishNum, 0);
	TheHero().MoveState.MapID = 1001;
	// UpdateTask counts again from the bag instead of adding: 5 at first, then 3 after two have
	// been taken out.
	TaskbarModule::UpdateTask();
	EXPECT_EQ(task->FinishNum, 5);
	BackpackModule::DeleteProp(1, 7, 2);
	TaskbarModule::UpdateTask();
	EXPECT_EQ(task->FinishNum, 3);
}

// There is nothing to expect here: the test passes if each type can be run on rows without
// parameters.
TEST_F(TaskEventsTest, RowsAndRecordsWithMissingNumbersDoNoHarm) {
	PlayerData::Me->mainTaskInfo->TaskID = -7;
	GameInfoData::Me->SideTaskDic["5"] = std::make_shared<MainTaskInfo>();
	std::string empty = "[";
	// Makes one row for each type, with ids from 2000 on; type 3 gives id 2003. The opening brace
	// is passed as an argument so that Format does not take it for the start of a placeholder.
	for (int type = 0; type < 260; type++)
		empty += Format("{0}{1}\"id\": {2}, \"achievement_type\": {3}}", type ? ", " : "", "{", 2000 + type, type);
	ChangedRows rows(CSV::achievement_role_function::ms_table, empty + "]");
	// The same rows serve as tasks once the name of the type column is exchanged.
	std::string asTasks = Replace(empty, "achievement_type", "task_type");
	ChangedRows tasks(CSV::maintask_def::ms_table, asTasks + "]");
	for (int type = 0; type < 260; type++) {
		*PlayerData::Me->mainTaskInfo = Running(2000 + type);
		// The largest int, so adding even 1 to it in the usual way would overflow.
		PlayerData::Me->mainTaskInfo->FinishNum = 2147483647;
		TaskbarModule::SideTaskType(*PlayerData::Me->mainTaskInfo, type, 0, 0, 0);
		TaskbarModule::SideTaskType_2(*PlayerData::Me->mainTaskInfo, type, 0, 0, 0);
		TaskbarModule::UpdateTaskbarState_Type202_232(type);
	}
}

/// Before there are maps: the first stages are reached by living, eating, dressing, opening chests and selling.
TEST_F(TaskEventsTest, TheFirstStagesCanBeReachedWithWhatThereIs) {
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	// Uses up one prop of the given type and tells whether there was any, which is what ends the
	// loop over the chests. The prop is copied before DeleteProp, since its entry may leave the
	// bag.
	auto use = [&](int type) {
		auto prop = std::ranges::find(bag, type, [](auto &prop) { return prop->Type; });
		if (prop == bag.end()) return false;
		PropInfo one = **prop;
		HeroInfo &hero = *PlayerData::GetHero();
		hero.Hp = hero.Food = 100; // a day takes something out of him
		BackpackModule::DeleteProp(*prop, 1);
		EXPECT_TRUE(PropModule::UseProp(one, 1, OperationPlace::Normal)) << one.Type << " " << one.ID;
		return true;
	};
	auto takeRewards = [] {
		for (auto &row : CSV::achievement_role_function::ms_table) {
			if (Achievement(row.id()).FinishState != 2) continue;
			// Marked as taken before anything is handed out, so a later round passes over it and
			// each reward comes once.
			Achievement(row.id()).FinishState = 3;
			for (int i = 0; i < row.reward_auxiliary_type().size(); i++)
				DropModule::AddDropProp(row.reward_auxiliary_type()[i], row.reward_auxiliary_id()[i],
				                        row.reward_auxiliary_num()[i], DropPropWay::其他);
		}
	};
	use(PropType::Medicine);
	for (int day = 0; day < 16; day++) {
		World().TheWorldTimeLong = day * 86400;
		TaskbarModule::UpdateTaskbarState_Type69();
		while (use(PropType::Chest)) {
		}
		// Counted before the loop: as replaced pieces return to the bag, going on until none is
		// left might never end.
		auto pieces = std::ranges::count(bag, PropType::Equipment, [](auto &prop) { return prop->Type; });
		for (; pieces > 0; pieces--) use(PropType::Equipment); // what it replaces comes back into the bag
		if (day != 1) use(PropType::Food);
		takeRewards();
	}
	// Goes over a separate list made from the bag, since selling changes the bag itself.
	for (auto &prop : Records<PropInfo>(bag))
		if (prop->Type == PropType::Material) BackpackModule::SellProp(prop, prop->Num);
	for (int stage : {1, 2})
		for (int id : CSV::achievement_role_def::Get(stage)->include_function_id())
			EXPECT_GE(Achievement(id).FinishState, 2) << id << ": " << Achievement(id).FinishNum;
}
