/*
 * Keeps the tasks taken on during a visit in OutMapSystem's list, and moves each from offered
 * through running to handed in. An offered task is a loose object until it is accepted; from then
 * on lookups by ID find that same shared object. The task panel drives these steps and gives the
 * reward itself.
 */
#include "game/modes/exploration/events/MapTasks.h"

#include "game/app/text/DescFormat.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/story/HandOver.h"
#include "game/units/HeroInfo.h"
#include "tables/maintask_def.h"

#include <algorithm>

namespace NewMap_2 {

static Records<MainTaskInfo> &Tasks() { return OutMapSystem::Instance->sceneTaskList; }

std::shared_ptr<MainTaskInfo> MapTasks::Find(int taskID) {
	auto found = std::ranges::find(Tasks(), taskID, [](const auto &task) { return task->TaskID; });
	return found == Tasks().end() ? nullptr : *found;
}

std::shared_ptr<MainTaskInfo> MapTasks::MainTask() {
	auto map = OutMapUtil::GetOutMapData(PlayerData::GetHero()->MoveState.MapID);
	// Shares ownership with the map's own record, so changes made through the result reach that
	// record.
	auto task = map->mainTaskInfo->shared_from_this();
	return task->Row() && task->TaskState <= MainTaskInfo::HandedIn ? task : nullptr;
}

std::shared_ptr<MainTaskInfo> MapTasks::Offered(int taskID) {
	auto task = std::make_shared<MainTaskInfo>();
	task->TaskID = taskID;
	task->TaskType = MainTaskInfo::OfMap;
	task->IsLookNoFinishTask = true;
	return task;
}

void MapTasks::Accept(const std::shared_ptr<MainTaskInfo> &task) {
	// Accepting an ID that is already listed changes nothing, which keeps IDs in the list unique
	// for Find.
	if (Find(task->TaskID)) return;
	task->TaskState = MainTaskInfo::Runs;
	task->TipsState = MainTaskInfo::Open;
	Tasks().push_back(task);
	TaskbarModule::UpdateTaskbarState_Type69();
	// Comes last because Recheck looks at counted goals only once the task runs; a goal already
	// met is then noticed at once.
	Recheck(*task);
}

void MapTasks::Recheck(MainTaskInfo &task) {
	auto *row = task.Row();
	// Asked whatever the state is, before the return below; the types that follow are checked only
	// while the task runs.
	HandOver::LookForThings(task);
	if (!row || task.TaskState != MainTaskInfo::Runs) return;
	switch (int type = row->task_type()) {
	case 64:
		if (row->new_flag() != 0) return;
		[[fallthrough]];
	case 1:
	case 2:
	case 4:
	case 6:
	case 245:
	case 246: return TaskbarModule::SideTaskType(task, type, 0, 0, 0);
	case 3:
	case 5:
	case 63:
	case 200:
	case 201: return TaskbarModule::SideTaskType_2(task, type, 0, 0, 0);
	default: return;
	}
}

bool MapTasks::HandIn(MainTaskInfo &task) {
	constexpr int First = 13300000, Last = First + 32; // of the autumn woods
	const auto &row = *task.Row();
	// Only tasks of the map are paid for here. A failed payment leaves the state to Recheck and
	// returns before anything is closed or reported. The task must have a row, which is read
	// without a check.
	if (task.TaskType == MainTaskInfo::OfMap && !HandOver::ThingsOf(task).Pay()) {
		Recheck(task);
		return false;
	}
	task.TaskState = MainTaskInfo::HandedIn;
	if (task.TaskID >= First && task.TaskID <= Last)
		TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", "任务完成", DescFormat::GetDesc(row.task_name()));
	TaskbarModule::UpdateTaskbarState_Type69();
	return true;
}

} // namespace NewMap_2
