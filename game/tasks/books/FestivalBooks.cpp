/*
 * Carries one event, a type with three parameters, to the tasks of the present festival and to
 * those of the island assassin's book. Both ways end in Move, which lets
 * TaskbarModule::SideTaskType change the task and reports it once it is done. A festival's task is
 * first asked whether it is unlocked, but only where locked ones have to wait.
 */
#include "game/tasks/books/FestivalBooks.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "tables/holiday_def.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"
#include "tables/maintask_def.h"

/// Whether locked tasks of the present festival stand still.
static bool LockedTasksWait() {
	// holiday_act_type and holiday_act_id run in parallel: the index at which this kind stands
	// also finds the row of the task book.
	constexpr int Tasks = 2;
	auto *festival = CSV::holiday_def::Find(ActivitiesModule::GetHappenHolidy());
	for (int i = 0; festival && i < festival->holiday_act_type().size(); i++) {
		if (festival->holiday_act_type()[i] != Tasks) continue;
		if (auto *book = CSV::holiday_task_def::Find(festival->holiday_act_id()[i])) return book->pick_up_tasks() != 0;
	}
	// Without a festival row, or a task book that has a row, locked tasks wait.
	return true;
}

static bool IsUnlocked(int id) {
	auto *row = CSV::holiday_task_list_def::Find(id);
	// A task without a row counts as locked.
	return row && UnLcokCondition::ConditionIsFinish(row->task_unlock_type(), row->task_unlock_para1(),
	                                                 row->task_unlock_para2(), row->task_unlock_para3(),
	                                                 row->task_unlock_type_all(), OperationPlace::Normal);
}

static void Move(MainTaskInfo &task, int type, int para1, int para2, int para3, const char *event, const char *key) {
	// Tasks that are done already stop here, so the report below is made only by the event that
	// finishes one.
	if (task.TaskState != MainTaskInfo::Runs) return;
	TaskbarModule::SideTaskType(task, type, para1, para2, para3);
	auto *row = CSV::maintask_def::Find(task.TaskID);
	if (row && task.TaskState == MainTaskInfo::Done)
		TalkingDataMoudle::GameMonitorByKeyValuePair(event, key, DescFormat::GetDesc(row->task_name()));
}

void FestivalBooks::UpdateFestivalTaskState(int type, int para1, int para2, int para3) {
	auto &tasks = GameInfoData::Me->festival->FestivalTaskDic;
	if (tasks.empty()) return;
	bool isLocking = LockedTasksWait();
	// The key is the row of holiday_task_list, which holds the unlock condition; the task's own
	// TaskID is its row of maintask.
	for (auto &[id, task] : tasks)
		if (!isLocking || IsUnlocked(ToInt(id))) Move(*task, type, para1, para2, para3, "完成活动任务", "任务名");
}

void FestivalBooks::UpdateHolidayTaskState(IslandAssassin::HolidyTaskBook &book, int type, int para1, int para2,
                                           int para3) {
	// Walks over a copy of the list, whose entries point to the same tasks.
	for (auto &task : Records<MainTaskInfo>(book.tasks)) Move(*task, type, para1, para2, para3, "荒岛刺客", "完成任务");
}
