/*
 * Moves one task by one event. Both entry points pack their numbers into a TaskEvent and differ in
 * the lookup they hand to Move, which finds the condition for the task's row and lets it change
 * FinishNum.
 */
#include "game/tasks/TaskProgress.h"

#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskConditions.h"
#include "game/tasks/TaskbarModule.h"
#include "tables/maintask_def.h"

static void Move(MainTaskInfo &task, const TaskEvent &event, decltype(TaskCondition::Find) find) {
	auto *row = task.Row();
	if (!row || TaskCondition::EventOf(row->task_type()) != TaskCondition::EventOf(event.type)) return;
	auto *condition = find(row->task_type(), TaskCondition::OfTask(row->new_flag()));
	bool isRunning = task.TaskState == MainTaskInfo::Runs;
	if (!condition || !(isRunning || condition->afterwards == TaskCondition::GoesOn)) return;
	TaskGoal goal(*row, row->task_type());
	goal.map = row->goal_id();
	// A GoesOn condition may still change FinishNum after the task has left Runs; isRunning keeps
	// such a task from being sent through UpdateMainTaskState again.
	if (condition->Move(goal, event, task.FinishNum) && isRunning) TaskbarModule::UpdateMainTaskState(task);
}

void TaskProgress::SideTaskType(MainTaskInfo &task, int type, int para1, int para2, int para3) {
	Move(task, {type, para1, para2, para3}, TaskCondition::Find);
}

void TaskProgress::SideTaskType_2(MainTaskInfo &task, int type, int para1, int para2, int para3) {
	Move(task, {type, para1, para2, para3}, TaskCondition::FindAgain);
}

// Equality is exact, without tolerance, and any other type gives false.
bool TaskProgress::CompareData(float num1, float num2, int type) {
	switch (type) {
	case 1: return num1 == num2;
	case 2: return num1 < num2;
	case 3: return num1 > num2;
	default: return false;
	}
}
