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

static void GoOnWithStory(int plot, int outcome) {
	if (plot == 0) return TaskbarModule::UpdateMainTaskState(*PlayerData::Me->mainTaskInfo);
	if (auto story = Open<HintPlotPanel>()) story->Init(plot, outcome, HintPlotType::其他);
}

void StoryFight::Won(int monsterID) {
	if (auto *task = TaskAgainst(monsterID)) GoOnWithStory(task->type_para3(), 0);
}

void StoryFight::Lost(int monsterID) {
	if (auto *task = TaskAgainst(monsterID)) GoOnWithStory(task->type_para4(), 1);
}

bool StoryFight::IsHarmless(int monsterID) {
	auto *task = TaskAgainst(monsterID);
	return task && task->type_para2() == 1;
}
