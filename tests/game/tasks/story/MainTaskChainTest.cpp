/*
 * Drives TaskbarModule over small task tables and checks how a MainTaskInfo moves from waiting to
 * running, done and handed in, and then on to the next task of its chain. The bare numbers in the
 * cases are these states: 0 waits, 1 runs, 2 is done, 3 is handed in and 4 means that nothing
 * follows. UpdateMainTaskState takes a task one step further, LookAgain only counts again, and
 * GetNewTask moves on from a task that was handed in. Main task, side lists and exploration maps
 * keep separate records but go through the same functions.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/EquipManager.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/artifact_def.h"
#include "tables/equipment_def.h"
#include "tables/lostland_monster_def.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

namespace {

class MainTaskChainTest : public PlayingTest {
protected:
	// Tasks 1 to 3 are the main chain, and 10001 and 10002 belong to the side list. Task 1 has
	// neither reward nor story, task 2 has a reward, and task 3 has an end story but no reward, so
	// each takes another way when it is handed in. Task 3 asks for 999 pieces of one item, which
	// keeps it from being done by chance.
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([
		{"id": 1, "task_type": 2}, {"id": 2, "task_type": 61, "reward_auxiliary_id": [1]},
		{"id": 3, "task_type": 5, "type_para2": 1, "type_para3": 10002, "type_para4": 999, "plot_trigger": 2,
			"end_plot": 2018},
		{"id": 10001}, {"id": 10002},
		{"id": 14000001, "reward_auxiliary_id": [1]}, {"id": 14000002, "reward_auxiliary_id": [1]}])"};
	OnlyRows lists{CSV::sidetask_list::ms_table,
	               R"([{"id": 1, "start_id": 10001, "end_id": 10002, "unlock_type": [-1]}])"};
	MainTaskInfo &Task() { return *PlayerData::Me->mainTaskInfo; }
};

TEST_F(MainTaskChainTest, TheStoryGoesOnTaskByTask) {
	TaskbarModule::InitMainTask();
	EXPECT_EQ(Task().TaskID, 1);
	TaskbarModule::GetNewTask(Task());
	EXPECT_EQ(Task().TaskID, 1) << "it is not done";
	std::string states;
	// Each round notes the task and then forces it to be handed in. Task 1 waits to be accepted,
	// while 2 and 3 run as soon as they begin. Nothing follows 3, so the record stays on it and
	// the state becomes 4.
	for (int i = 0; i < 4; i++) {
		states += Format("{0}:{1} ", Task().TaskID, Task().TaskState);
		Task().TaskState = 3;
		Task().FinishNum = 9;
		TaskbarModule::GetNewTask(Task());
	}
	EXPECT_EQ(states, "1:0 2:1 3:1 3:4 ");
	game.Pass(0.1);
	EXPECT_TRUE(IsOpen("ShowHintInfoPanel")) << "the end is told";
}

TEST_F(MainTaskChainTest, ATaskBringsTheRainThatItTellsOf) {
	constexpr int Sunshine = 55, Rain = 56;
	ChangedRows rainy(CSV::maintask_def::ms_table, R"([{"id": 56, "task_type": 2}, {"id": 57, "task_type": 2}])");
	// The reference stays bound to the saved weather, so the last check reads what GetNewTask
	// wrote and not a copy.
	int &weather = PlayerData::GetWorldInfo()->WeatherID = Sunshine;
	Task().TaskID = 56;
	Task().TaskState = MainTaskInfo::HandedIn;
	TaskbarModule::GetNewTask(Task());
	EXPECT_EQ(Task().TaskID, 57);
	EXPECT_EQ(weather, Rain);
}

TEST_F(MainTaskChainTest, ASavedTaskGoesOnWhenTheTableHasChanged) {
	struct {
		int task, state, taskThen, stateThen;
		bool isRewarded;
	} cases[] = {
	    {9, 1, 3, 1, false}, {2, 4, 3, 1, false}, {3, 4, 3, 4, false},
	    {2, 0, 2, 1, false}, {1, 0, 1, 0, false}, {3, 0, 3, 1, false},
	    {2, 3, 2, 1, false}, {1, 3, 2, 1, true},  {2000000000, 1, 14000002, 1, false},
	};
	// Task 9 has no row, so the record falls back to 3, the last of the chain. Task 2 in state 4
	// had been the end, but now 3 follows and begins. Task 2 handed in without its reward taken
	// runs again, while task 1 with its reward taken moves on to 2. The huge number ends at
	// 14000002, the highest row there is.
	for (auto &one : cases) {
		Task().TaskID = one.task;
		Task().TaskState = one.state;
		Task().IsGetReward = one.isRewarded;
		TaskbarModule::InitMainTask();
		EXPECT_EQ(Task().TaskID, one.taskThen) << one.task << " " << one.state;
		EXPECT_EQ(Task().TaskState, one.stateThen) << one.task << " " << one.state;
	}
}

TEST_F(MainTaskChainTest, WhatIsDoneIsHandedInOnce) {
	// The type is written into the record separately from the row, so task 1 can also play a book
	// of type 2. A task with a reward or an end story stops at state 3 until that is dealt with,
	// and one with neither goes straight on to its successor.
	struct {
		int task, type, before, after;
		const char *follows; ///< which panel
	} cases[] = {
	    {1, 0, 0, 0, ""},                       // not accepted yet
	    {1, 0, 1, 2, ""},                       // done
	    {1, 0, 2, 1, ""},                       // no reward: the next one has begun
	    {2, 0, 1, 3, "GetMainTaskRewardPanel"}, // a story
	    {3, 0, 1, 2, ""},
	    {3, 0, 2, 3, "PlotPanel"},
	    {3, 0, 4, 4, ""}, // the end of the chain
	    {1, 2, 1, 2, ""}, // books hand in by themselves
	    {1, 2, 2, 2, ""},
	    {14000001, 5, 1, 1, ""}, // not on an exploration map
	    {99, 0, 1, 1, ""},
	};
	for (auto &one : cases) {
		MainTaskInfo &task = Task();
		task.TaskID = one.task;
		task.TaskType = one.type;
		task.TaskState = one.before;
		task.IsGetReward = false;
		TaskbarModule::UpdateMainTaskState(task);
		EXPECT_EQ(task.TaskState, one.after) << one.task << " " << one.before;
		// Both panels are compared each time, so an empty name means that neither may open. They
		// are closed afterwards so that one case cannot answer for the next.
		for (const char *panel : {"GetMainTaskRewardPanel", "PlotPanel"}) {
			EXPECT_EQ(IsOpen(panel), std::string(panel) == one.follows) << one.task << " " << one.before;
			LoadPanel::ClosePanel(panel);
		}
	}
	// The same handed-in task 2, but with its reward already taken. A further update must not
	// offer the reward again.
	Task().TaskType = 0;
	Task().TaskID = 2;
	Task().TaskState = 3;
	Task().IsGetReward = true;
	TaskbarModule::UpdateMainTaskState(Task());
	EXPECT_FALSE(IsOpen("GetMainTaskRewardPanel")) << "it was taken";
}

TEST_F(MainTaskChainTest, WhatIsHandedOverIsThereAndGone) {
	constexpr int Gear = 10024;
	auto owned = [] { return BackpackModule::GetPropNum(PropType::Material, Gear); };
	// The row asks for three pieces of item 10024, and type_para5 makes handing in take them away.
	// The reward keeps the record at HandedIn instead of letting it move on, which the last checks
	// need.
	ChangedRows gears(CSV::maintask_def::ms_table, R"([{"id": 10001, "task_type": 5, "type_para2": 1,
		"type_para3": 10024, "type_para4": 3, "type_para5": 1, "reward_auxiliary_id": [1]}])");
	Task().TaskID = 10001;
	Task().TaskState = MainTaskInfo::Done;
	BackpackModule::ResetPropNum(PropType::Material, Gear, 2); // one was sold since
	// The state says done, but only 2 of the 3 pieces are left. Handing in has to count again, put
	// the task back to Runs with 2 as its progress, and take nothing.
	TaskbarModule::UpdateMainTaskState(Task());
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Runs);
	EXPECT_EQ(Task().FinishNum, 2);
	EXPECT_EQ(owned(), 2);

	Task().TaskState = MainTaskInfo::Done;
	// LookAgain makes the same correction without trying to hand anything in.
	TaskbarModule::LookAgain(Task());
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Runs) << "nor is it shown as done";

	BackpackModule::ResetPropNum(PropType::Material, Gear, 4);
	Task().TaskState = MainTaskInfo::Done;
	TaskbarModule::LookAgain(Task());
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Done);
	// Four pieces less three leave one. The second call finds the task handed in already and must
	// not take another three.
	TaskbarModule::UpdateMainTaskState(Task());
	TaskbarModule::UpdateMainTaskState(Task()); // asked for again before its reward was taken
	EXPECT_EQ(Task().TaskState, MainTaskInfo::HandedIn);
	EXPECT_EQ(owned(), 1);
}

TEST_F(MainTaskChainTest, AChapterThatWasOpenedEarlyCounts) {
	// The task is met when NowOpenChapterID reaches type_para1, here 2. It is first looked at
	// before that, to show that it does not start out as done.
	ChangedRows north(CSV::maintask_def::ms_table, R"([{"id": 1, "task_type": 76, "type_para1": 2}])");
	Task().TaskID = 1;
	Task().TaskState = MainTaskInfo::Runs;
	TaskbarModule::UpdateTask();
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Runs);
	PlayerData::GetHero()->NowOpenChapterID = 2;
	TaskbarModule::UpdateTask();
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Done);

	// Nor does the player have to ask.
	ChangedRows next(CSV::maintask_def::ms_table,
	                 R"([{"id": 3, "task_type": 76, "type_para1": 2, "plot_trigger": 2}])");
	// Task 3 has plot_trigger 2 and begins by itself. Its condition holds already, so it has to be
	// found done inside GetNewTask, without a later UpdateTask.
	Task().TaskID = 2;
	Task().TaskState = MainTaskInfo::HandedIn;
	TaskbarModule::GetNewTask(Task());
	EXPECT_EQ(Task().TaskID, 3);
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Done);
}

TEST_F(MainTaskChainTest, WhoHasDoneAllThereIsOfSomethingIsNotAskedForMore) {
	ChangedRows counted(CSV::maintask_def::ms_table, R"([
		{"id": 21, "task_type": 217, "type_para4": 1}, {"id": 22, "task_type": 224, "type_para4": 1},
		{"id": 23, "task_type": 239, "type_para4": 3}, {"id": 24, "task_type": 208, "type_para4": 1},
		{"id": 25, "task_type": 205, "type_para1": 102, "type_para4": 2}])");
	// Gives one digit for each task from 21 to 25, in that order. Every call starts from a fresh
	// record set to Runs, so no earlier answer is carried over.
	auto states = [&] {
		std::string states;
		for (int id = 21; id <= 25; id++) {
			MainTaskInfo task;
			task.TaskID = id;
			task.TaskState = MainTaskInfo::Runs;
			TaskbarModule::LookAgain(task);
			states += AsText(int(task.TaskState));
		}
		return states;
	};
	LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	land.MapID = 10001;
	DropModule::AddDropProp(PropType::Equipment, 5011, 1, DropPropWay::其他);
	EXPECT_EQ(states(), "11111");
	// From here everything is brought to its end: every boss is listed, every artifact has the
	// highest level and grade of its row, the projects are at level 5, and no equipment is left in
	// the bag.
	for (auto &boss : CSV::lostland_monster_def::ms_table) land.BossList.push_back(boss.id());
	for (auto &row : CSV::artifact_def::ms_table)
		PlayerData::Me->artifactBag->ArtifactDic[AsText(row.id())] = std::make_shared<ArtifactInfo>(
		    ArtifactInfo{.ID = row.id(), .Lv = row.strengthen_lv_max(), .AdvanceLv = row.strengthen_grade_max()});
	for (int id : {704005, 704105, 704205, 704305, 704405, 704505, 704605, 704701})
		GameInfoData::Me->technologySystem->ProjectsList.push_back(
		    std::make_shared<ProjectsSystem>(ProjectsSystem{.ID = id, .Lv = 5}));
	for (auto &row : CSV::equipment_def::ms_table) // all that he has is on him
		BackpackModule::DeleteEquip(row.id(), BackpackModule::GetPropNum(PropType::Equipment, row.id()));
	// Four tasks are done now even where the amount asked for was never counted up. Only the
	// fourth digit, task 24, stays at 1.
	EXPECT_EQ(states(), "22212");
}

TEST_F(MainTaskChainTest, GearThatWasMadeEarlyCounts) {
	constexpr int BetterJerkin = 3022, Clothes = 3;
	ChangedRows making(CSV::maintask_def::ms_table,
	                   R"([{"id": 3, "task_type": 67, "type_para1": 11, "type_para2": 1, "plot_trigger": 2}])");
	// Starts task 3 afresh each time by handing in task 2 before it, so the answer depends on what
	// the hero has at that moment and not on an earlier find.
	auto begun = [this] {
		Task().TaskID = 2;
		Task().TaskState = MainTaskInfo::HandedIn;
		TaskbarModule::GetNewTask(Task());
		return Task().TaskState;
	};
	EXPECT_EQ(begun(), MainTaskInfo::Runs);
	EquipManager::Me().SetIsCheck(true);
	// Slots are numbered from 1 but the array starts at 0, so slot 3 is element 2.
	HeroInfo::EquipArray()[Clothes - 1].ID = BetterJerkin;
	EXPECT_EQ(begun(), MainTaskInfo::Done) << "he wears it";
	// Taking the piece off makes the new task run again. This clears the way for the last check,
	// where only the bag can be what fulfils it.
	HeroInfo::EquipArray()[Clothes - 1].ID = 0;
	EXPECT_EQ(begun(), MainTaskInfo::Runs);
	DropModule::AddDropProp(PropType::Equipment, BetterJerkin, 1, DropPropWay::其他);
	EXPECT_EQ(begun(), MainTaskInfo::Done) << "it is in his bag";
}

TEST_F(MainTaskChainTest, SideTasksEndWithTheirList) {
	auto task = std::make_shared<MainTaskInfo>();
	// No row of the lists has the number 77, so the next task has to be found by the range from
	// 10001 to 10002 that contains the current one. After 10002 the record keeps its last task and
	// is closed.
	task->TipsID = 77; // the list has another number now
	task->TipsState = 1;
	task->TaskID = 10001;
	task->TaskState = 3;
	GameInfoData::Me->SideTaskDic["1"] = task;
	TaskbarModule::GetNewTask(*task);
	EXPECT_EQ(task->TaskID, 10002);
	task->TaskState = 3;
	TaskbarModule::GetNewTask(*task);
	EXPECT_EQ(task->TaskID, 10002);
	EXPECT_EQ(task->TipsState, MainTaskInfo::Closed);
}

TEST_F(MainTaskChainTest, TwoStoriesAreToldOneAfterTheOther) {
	ChangedRows stories(CSV::maintask_def::ms_table, R"([{"id": 2, "task_type": 2, "end_plot": 2018},
		{"id": 10001, "task_type": 2, "end_plot": 1004}])");
	// Both tasks are handed in with their end stories still untold, as after loading a save. The
	// main story has to come first and the side story must wait for it instead of replacing it.
	auto side = std::make_shared<MainTaskInfo>();
	side->TipsID = side->TipsState = 1;
	side->TaskID = 10001;
	side->TaskState = MainTaskInfo::HandedIn;
	GameInfoData::Me->SideTaskDic["1"] = side;
	Task().TaskID = 2;
	Task().TaskState = MainTaskInfo::HandedIn;
	TaskbarModule::InitMainTask();
	TaskbarModule::InitSideTask();
	for (MainTaskInfo *task : {&Task(), &*side}) {
		Do("until PlotPanel 5");
		EXPECT_TRUE(PlotPanel::Me->IsOf(*task)) << task->TaskID;
		// Me is tested before IsOf because the panel may be gone after a tap. The loop also ends
		// when the panel has passed to the other task, and after 50 taps at the latest.
		for (int lines = 0; lines < 50 && PlotPanel::Me && PlotPanel::Me->IsOf(*task); lines++) {
			Do("tap PlotPanel/BG");
			game.Pass(0.6);
		}
		// What the first story left open is cleared away before the next one is waited for.
		LoadPanel::ClearPanel();
	}
}

TEST_F(MainTaskChainTest, ListsOpenGrowAndAreGivenUp) {
	// List 1 is cut down to the single task 10001 so that it can grow later. List 2 starts with
	// task 2, which runs without being accepted, and list 3 points to a task that has no row.
	ChangedRows open(CSV::sidetask_list::ms_table, R"([
		{"id": 1, "start_id": 10001, "end_id": 10001, "unlock_type": [0]},
		{"id": 2, "start_id": 2, "end_id": 2, "unlock_type": [0]}, {"id": 3, "start_id": 99, "end_id": 99}])");
	TaskbarModule::SideTipsTrigger();
	auto &lists = GameInfoData::Me->SideTaskDic;
	ASSERT_TRUE(lists.Contains("1") && lists.Contains("2"));
	EXPECT_FALSE(lists.Contains("3")) << "there is no such task";
	MainTaskInfo &first = **lists.Find("1");
	EXPECT_EQ(first.TaskState, MainTaskInfo::Waits);
	EXPECT_EQ((*lists.Find("2"))->TaskState, MainTaskInfo::Runs) << "a story";

	// Both questions are answered with yes for the current task of an open list, even while it
	// only waits. Task 10002 lies outside the shortened list.
	EXPECT_TRUE(TaskbarModule::SideIsHaveTask(10001) && TaskbarModule::SideTaskIsFinish(10001));
	EXPECT_FALSE(TaskbarModule::SideTaskIsFinish(10002));
	first.TaskState = MainTaskInfo::HandedIn;
	first.IsGetReward = true;
	first.TipsState = MainTaskInfo::Closed;
	EXPECT_FALSE(TaskbarModule::SideIsHaveTask(10001));

	// Only the end of the list changes, from 10001 to 10002. A closed list whose last reward was
	// taken then has to open again and go on with the added task. The reference still sees this
	// because the record itself is kept.
	ChangedRows grown(CSV::sidetask_list::ms_table, R"([{"id": 1, "end_id": 10002}])");
	TaskbarModule::OpenOldSideTask();
	TaskbarModule::InitSideTask();
	EXPECT_EQ(first.TaskID, 10002);
	EXPECT_EQ(first.TipsState, MainTaskInfo::Open);
	// The argument is a task number, but the whole list that stands at this task is removed.
	TaskbarModule::DeleteSideTask(10002);
	EXPECT_FALSE(lists.Contains("1"));
}

TEST_F(MainTaskChainTest, ExplorationMapsHaveChainsOfTheirOwn) {
	// The chain of map 100001 is 13000002 and then 13000004. The first row is not marked as a main
	// task and the third belongs to another map, so both must be passed over.
	ChangedRows rows(CSV::maintask_def::ms_table, R"([
		{"id": 13000001, "goal_id": 100001, "task_type": 245, "type_para1": 7, "type_para2": 2},
		{"id": 13000002, "goal_id": 100001, "is_main_task": 1, "task_type": 245, "type_para1": 7, "type_para2": 2},
		{"id": 13000003, "goal_id": 100002, "is_main_task": 1},
		{"id": 13000004, "goal_id": 100001, "is_main_task": 1}])");
	auto stone = std::make_shared<MapWidgetNature>();
	stone->finishTimes = 1;
	PlayerData::Me->MapWidgetDic["2_100001"].Add("7", stone);
	auto task = std::make_shared<MainTaskInfo>();
	TaskbarModule::GetOutMapNewMainTask(100001, *task);
	EXPECT_EQ(task->TaskID, 13000002);
	EXPECT_EQ(task->TaskState, MainTaskInfo::Runs);
	// The stone had been worked once before the task began, and this counts as 1 of the 2 times
	// asked for.
	EXPECT_EQ(task->FinishNum, 1);
	stone->finishTimes = 2;
	TaskbarModule::UpdateMainTaskbarState_Type245(*task);
	EXPECT_EQ(task->TaskState, MainTaskInfo::Done);
	task->TaskState = MainTaskInfo::HandedIn;
	TaskbarModule::GetNewTask(*task);
	EXPECT_EQ(task->TaskID, 13000004);
	task->TaskState = MainTaskInfo::HandedIn;
	TaskbarModule::GetNewTask(*task);
	EXPECT_EQ(task->TaskState, MainTaskInfo::NoneLeft);
}

} // namespace
