/*
 * Opens lists of side tasks and finds, reopens and removes their entries. SideTaskDic holds one
 * task per list under the list's id as text, and that task moves along the list from start_id to
 * end_id.
 */
#include "game/tasks/SideTasks.h"

#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/UnLcokCondition.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"

void SideTasks::SideTipsTrigger() {
	constexpr int StoryTask = 61, AtOnce = 2;
	auto &tasks = GameInfoData::Me->SideTaskDic;
	for (auto &row : CSV::sidetask_list::ms_table) {
		// A list with an entry is passed over whatever its state, so a closed one does not start
		// afresh.
		if (tasks.Contains(AsText(row.id()))) continue;
		if (!UnLcokCondition::ConditionIsFinish(row.unlock_type(), row.unlock_para1(), row.unlock_para2(),
		                                        row.unlock_para3(), 1, OperationPlace::Normal))
			continue;
		auto *first = CSV::maintask_def::Get(row.start_id());
		if (!first) continue;
		auto task = std::make_shared<MainTaskInfo>();
		task->TipsID = row.id();
		task->TipsState = 1;
		task->TaskID = row.start_id();
		// The truth value becomes the state: 1 (Runs) for a story or one told at once, else 0
		// (Waits), to be accepted first.
		task->TaskState = first->task_type() == StoryTask || first->plot_trigger() == AtOnce;
		tasks.Add(AsText(row.id()), task);
	}
}

void SideTasks::OpenOldSideTask() {
	constexpr int Open = 1, Closed = 3;
	for (auto &[id, task] : GameInfoData::Me->SideTaskDic) {
		auto *row = CSV::sidetask_list::Find(ToInt(id));
		// Closed at task 10005 while end_id is now 10008: the list opens again and TaskID stays.
		if (row && task->TipsState == Closed && task->TaskID != row->end_id()) task->TipsState = Open;
	}
}

int SideTasks::GetSideTaskTips(int TaskID) {
	for (auto &row : CSV::sidetask_list::ms_table)
		if (row.start_id() <= TaskID && TaskID <= row.end_id()) return row.id();
	return 0;
}

bool SideTasks::SideBigTaskIsFinish(MainTaskInfo &task) {
	if (!CSV::sidetask_list::Find(task.TipsID)) task.TipsID = GetSideTaskTips(task.TaskID);
	auto *row = CSV::sidetask_list::Find(task.TipsID);
	return row && row->end_id() == task.TaskID;
}

void SideTasks::DeleteSideTask(int TaskID) {
	auto &tasks = GameInfoData::Me->SideTaskDic;
	for (auto &[id, task] : tasks) {
		if (task->TaskID != TaskID) continue;
		// The key is copied because id refers into the entry that goes, and the loop ends here
		// because its iterator goes too.
		tasks.Erase(std::string(id));
		return;
	}
}
