/*
 * Moves tasks along chains in maintask_def, where the next task has the id one higher. TaskState
 * runs from Waits through Runs to HandedIn, or to NoneLeft when no row follows. GetNewTask chooses
 * what comes next and Begin resets the record for it. InitMainTask and InitSideTask pick up tasks
 * in the state they were left in, and ShowOutcome deals with those whose reward is still open.
 */
#include "game/tasks/MainTaskChain.h"

#include "engine/base/Texts.h"
#include "game/app/DescFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/GetMainTaskRewardPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/PlotPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/OpenMap.h"
#include "game/world/TimeSchedule.h"
#include "game/world/WeatherMoudle.h"
#include "tables/maintask_def.h"

#include <algorithm>

static constexpr int StoryTask = 61; ///< task_type of those that are done when their story was told
static constexpr int OnMap = 1, AtOnce = 2;
static constexpr int Waits = 0, Runs = 1, HandedIn = 3, NoneLeft = 4;

static void PlayPlot(MainTaskInfo &task) {
	LoadPanel::AddPanel("PlotPanel");
	if (PlotPanel::Me) PlotPanel::Me->Init(task, 0);
}

static void PlayStart(MainTaskInfo &task) {
	if (CSV::maintask_def::Get(task.TaskID)->start_plot()) PlayPlot(task);
}

// The id must have a row, since it is used without a test; GetNewTask looks for the row first.
void MainTaskChain::Begin(MainTaskInfo &task, int id) {
	auto *row = CSV::maintask_def::Get(id);
	task.TaskID = id;
	// The same record serves one task after another, so counts and flags of the last one must not
	// reach the new one.
	task.FinishNum = 0;
	task.IsGetReward = task.IsLookNoFinishTask = false;
	task.TaskPropList.clear();
	bool isStory = row->task_type() == StoryTask, isAtOnce = row->plot_trigger() == AtOnce;
	task.TaskState = isStory || isAtOnce ? Runs : Waits;
	// A story bound to a map is told at once if the hero already stands there; otherwise the task
	// runs without its story for now.
	bool isHere = row->plot_trigger() == OnMap && row->trigger_para() == PlayerData::GetHero()->MoveState.MapID;
	if (isAtOnce)
		PlayStart(task);
	else if (isStory && isHere)
		PlayPlot(task);
	OpenMap::Refresh();
}

void MainTaskChain::GetNewTask(MainTaskInfo &task) {
	constexpr int RainyTask = 57;
	auto *row = CSV::maintask_def::Find(task.TaskID);
	// Exploration maps choose their tasks themselves.
	if (task.TaskID && (!row || HeroMoveState::IsSurvivalMap(row->goal_id()))) return;
	// TaskID 0 stands for no task yet and counts as done, so the chain begins with id 1.
	bool isDone = task.TaskID == 0 || task.TaskState >= HandedIn;
	// Tested before the next id is tried, so a finished side chain does not run on into the row
	// behind it.
	if (isDone && task.TaskID > TaskbarModule::GetSideTaskStartID() && TaskbarModule::SideBigTaskIsFinish(task)) {
		task.TipsState = 2;
		LoadPanel::AddPanel("GetSideListRewardPanel");
	} else if (isDone && CSV::maintask_def::Find(task.TaskID + 1)) {
		if (task.TaskID + 1 == RainyTask) WeatherMoudle::LetItRain();
		Begin(task, task.TaskID + 1);
	} else if (isDone && task.TaskID && task.TaskState != NoneLeft) {
		// This state keeps the hint from being shown again at the next call.
		task.TaskState = NoneLeft;
		LoadPanel::AddPanel("ShowHintInfoPanel");
		if (ShowHintInfoPanel::Me)
			ShowHintInfoPanel::Me->Init(DescFormat::GetWorldStockDesc(689), DescFormat::GetWorldStockDesc(3028));
	}
	TaskbarModule::SideTipsTrigger();
}

void MainTaskChain::InitMainTask() {
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	if (task.TaskID < 1) {
		task.TaskID = 0;
		GetNewTask(task);
	}
	while (task.TaskID > 1 && !CSV::maintask_def::Find(task.TaskID)) task.TaskID--;
	// The loop above has stepped back to the nearest id with a row: a saved 40 becomes 37 if 38 to
	// 40 are gone. It stops at 1, so there may still be none.
	auto *row = CSV::maintask_def::Find(task.TaskID);
	if (!row) return;

	bool isStory = row->task_type() == StoryTask, isAtOnce = row->plot_trigger() == AtOnce;
	if (task.TaskState == NoneLeft) {
		// A chain that had come to its end goes on if the table now has a next row.
		if (CSV::maintask_def::Find(task.TaskID + 1)) GetNewTask(task);
	} else if (task.TaskState == HandedIn) {
		if (task.IsGetReward) return;
		if (!isStory) return ShowOutcome(task);
		// A story task whose reward was not taken runs again instead of showing its outcome.
		task.TaskState = Runs;
		if (isAtOnce) PlayStart(task);
	} else if (isStory || (isAtOnce && task.TaskState == Waits)) {
		// A story task comes here even when it was running, and hears its start plot anew if it
		// triggers at once; others come here just from Waits.
		task.TaskState = Runs;
		if (isAtOnce) PlayStart(task);
	}
}

void MainTaskChain::InitSideTask() {
	constexpr int Closed = 3;
	for (auto &[id, task] : RecordMap<MainTaskInfo>(GameInfoData::Me->SideTaskDic)) {
		if (task->TipsState == Closed || task->TaskState < HandedIn || !CSV::maintask_def::Find(task->TaskID)) continue;
		// An open reward goes first; tasks with the reward taken, or with NoneLeft, try for the
		// next one.
		if (task->TaskState == HandedIn && !task->IsGetReward)
			ShowOutcome(*task);
		else
			GetNewTask(*task);
	}
}

void MainTaskChain::ShowOutcome(MainTaskInfo &task) {
	auto *row = CSV::maintask_def::Get(task.TaskID);
	// The end story goes first, and no reward panel is opened here in that case.
	if (row->end_plot()) return PlayPlot(task);
	auto rewards = row->reward_auxiliary_id();
	// An empty list and a first id of 0 both mean no reward. The test for empty has to stand
	// first, as rewards[0] would not exist.
	if (rewards.empty() || rewards[0] == 0) return TimeSchedule::OpenFunctionRightNow(task);
	LoadPanel::AddPanel("GetMainTaskRewardPanel");
	if (GetMainTaskRewardPanel::Me) GetMainTaskRewardPanel::Me->Init(task);
}
