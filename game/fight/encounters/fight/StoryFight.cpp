#include "game/fight/encounters/fight/StoryFight.h"

#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/maintask_def.h"

/// Its numbers are the monster, 1 if losing is harmless, and the plots after a victory and a defeat.
static const CSV::maintask_def *TaskAgainst(int monsterID) {
	constexpr int WaitsForFight = 65;
	auto *task = CSV::maintask_def::Find(PlayerData::Me->mainTaskInfo->TaskID);
	return task && task->task_type() == WaitsForFight && task->type_para1() == monsterID ? task : nullptr;
}

/// The task is done before its story is told: the game may end in the middle of that.
static void GoOnWithStory(const CSV::maintask_def &row, int plot, int outcome) {
	constexpr int Anyhow = 1;
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	bool counts = plot == 0 || row.type_para2() == Anyhow || row.type_para2() == outcome;
	if (counts && task.TaskState == MainTaskInfo::Runs) TaskbarModule::UpdateMainTaskState(task);
	if (auto story = plot ? Open<HintPlotPanel>() : nullptr) story->Init(plot, outcome, HintPlotType::其他);
}

void StoryFight::Won(int monsterID) {
	if (auto *task = TaskAgainst(monsterID)) GoOnWithStory(*task, task->type_para3(), 0);
}

void StoryFight::Lost(int monsterID) {
	if (auto *task = TaskAgainst(monsterID)) GoOnWithStory(*task, task->type_para4(), 1);
}

bool StoryFight::IsHarmless(int monsterID) {
	auto *task = TaskAgainst(monsterID);
	return task && task->type_para2() == 1;
}
