/*
 * Looks up a scene's tasks in the player's progress, sorts them, words how far they are and pays
 * their rewards. The records are changed in place: Of drops and reorders entries, and HandIn moves
 * a task from Done to HandedIn. CountDone and HasRewards only read, and do not depend on the
 * order.
 */
#include "game/world/scenes/tasks/SceneTasks.h"

#include "game/app/Util.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/maintask_def.h"

#include <algorithm>

using namespace WorldRecords;

Records<MainTaskInfo> *SceneTasks::Of(int SceneID) {
	auto *tasks = Progress().SceneTaskDic.Find(AsText(SceneID));
	if (tasks) SetTaskOrder(*tasks);
	return tasks;
}

int SceneTasks::CountDone(const Records<MainTaskInfo> &tasks) {
	return int(std::ranges::count_if(tasks, [](auto &task) { return task->TaskState >= MainTaskInfo::Done; }));
}

bool SceneTasks::HasRewards(int SceneID) {
	auto *tasks = Progress().SceneTaskDic.Find(AsText(SceneID));
	return tasks && std::ranges::any_of(*tasks, [](auto &task) { return task->TaskState == MainTaskInfo::Done; });
}

static int Rank(const MainTaskInfo &task) {
	switch (task.TaskState) {
	case MainTaskInfo::Done: return 0;
	case MainTaskInfo::Runs: return 1;
	case MainTaskInfo::HandedIn: return 2;
	default: return -1;
	}
}

/// Nothing of nothing is not a number, and so neither before nor behind any other.
static float Share(const MainTaskInfo &task) { return float(task.FinishNum) / float(task.Row()->type_para4()); }

// Rows are checked first because Share reads them without asking. Within a rank the larger share
// leads: 3 of 5 (0.6) goes before 1 of 4 (0.25). The plain exchange loop ends whatever the
// comparison says, while std::sort needs a strict weak ordering, which a share that is not a
// number breaks.
void SceneTasks::SetTaskOrder(Records<MainTaskInfo> &TaskList) {
	std::erase_if(TaskList, [](auto &task) { return !CSV::maintask_def::Find(task->TaskID); });
	for (size_t i = 0; i < TaskList.size(); i++)
		for (size_t j = i + 1; j < TaskList.size(); j++) {
			const MainTaskInfo &first = *TaskList[i], &later = *TaskList[j];
			if (Rank(later) < Rank(first) || (Rank(later) == Rank(first) && Share(later) > Share(first)))
				std::swap(TaskList[i], TaskList[j]);
		}
}

std::string SceneTasks::GetTaskProgressString(const MainTaskInfo &task) {
	constexpr int Uncounted[] = {65, 68, 69}; // a story heard, a time of day, a day reached
	auto *row = CSV::maintask_def::Find(task.TaskID);
	if (!row || (task.TaskState != MainTaskInfo::Runs && task.TaskState != MainTaskInfo::Done)) return "";
	if (row->type_para4() == 0 || Util::ArrayContain(Uncounted, row->task_type()))
		return task.TaskState == MainTaskInfo::Done ? "1/1" : "0/1";
	bool isDone = task.TaskState == MainTaskInfo::Done; // perhaps without being counted, or beyond its goal
	// A done task shows its goal on both sides: with 7 counted of 5 it reads "5/5".
	return Format("{0}/{1}", isDone ? row->type_para4() : task.FinishNum, row->type_para4());
}

void SceneTasks::HandIn(MainTaskInfo &task) {
	auto *row = CSV::maintask_def::Get(task.TaskID);
	if (!row || task.TaskState != MainTaskInfo::Done) return;
	// The state changes before the reward is given, so a second call ends at the check above.
	task.TaskState = MainTaskInfo::HandedIn;
	DropModule::AddDropProp(row->reward_auxiliary_type(), row->reward_auxiliary_id(), row->reward_auxiliary_num(), 1,
	                        true, DropPropWay::其他);
}

// The loop runs over a copy, so it is not disturbed if giving a reward alters the scene's own
// list.
void SceneTasks::HandInAll(int SceneID) {
	if (auto *tasks = Of(SceneID))
		for (const auto &task : Records<MainTaskInfo>(*tasks)) HandIn(*task);
}
