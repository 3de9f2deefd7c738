/*
 * Works out from a task's table row what handing it in takes, and sets a task from Done back to
 * Runs when those goods are no longer all there.
 */
#include "game/tasks/story/HandOver.h"

#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/HeroInfo.h"
#include "tables/maintask_def.h"

Costs HandOver::ThingsOf(const MainTaskInfo &task) {
	constexpr int HaveItems = 5;
	const auto *row = task.Row();
	if (!row || row->task_type() != HaveItems || row->type_para5() != 1) return {};
	// A map task takes them from the new map while the hero is there, otherwise from the normal
	// place.
	bool explores = task.TaskType == MainTaskInfo::OfMap && PlayerData::GetHero()->MoveState.OnSurvivalMap();
	return Costs{{row->type_para2(), row->type_para3(), row->type_para4()}}.In(explores ? OperationPlace::NewMap
	                                                                                    : OperationPlace::Normal);
}

void HandOver::LookForThings(MainTaskInfo &task) {
	if (task.TaskState == MainTaskInfo::Done && !ThingsOf(task).AreMet()) task.TaskState = MainTaskInfo::Runs;
}
