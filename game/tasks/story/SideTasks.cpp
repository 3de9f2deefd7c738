/*
 * Keeps the player's side task lists in SideTaskDic: the key is the id of the list as text, the
 * value a MainTaskInfo for the task it has come to. SideTipsTrigger adds a list when its
 * conditions hold, and the steps shared with the main task then move it on through TaskbarModule.
 * SideTaskTigger begins stories by trigger, and the remaining methods look lists up or repair them
 * by id.
 */
#include "game/tasks/story/SideTasks.h"

#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"

#include <algorithm>

using enum MainTaskInfo::State;

static auto &Lists() { return GameInfoData::Me->SideTaskDic; }

// Lists

void SideTasks::SideTipsTrigger() {
	for (auto &row : CSV::sidetask_list::ms_table) {
		// Being in the dictionary, in whatever state, keeps a list from opening twice. One that
		// DeleteSideTask took out can therefore open anew.
		if (Lists().Contains(AsText(row.id()))) continue;
		if (!UnLcokCondition::ConditionIsFinish(row.unlock_type(), row.unlock_para1(), row.unlock_para2(),
		                                        row.unlock_para3(), 1, OperationPlace::Normal))
			continue;
		auto task = std::make_shared<MainTaskInfo>();
		task->TipsID = row.id();
		task->TipsState = MainTaskInfo::Open;
		task->TaskID = row.start_id();
		const auto *first = task->Row();
		if (!first) continue;
		task->TaskState = task->IsStory() || first->plot_trigger() == MainTaskInfo::AtOnce ? Runs : Waits;
		Lists().Add(AsText(row.id()), task);
	}
}

void SideTasks::InitSideTask() {
	// GetNewTask calls SideTipsTrigger, which may add lists. That is why the loop runs over a
	// RecordMap of its own and not over Lists() itself.
	for (auto &[id, task] : RecordMap<MainTaskInfo>(Lists())) {
		if (task->TipsState == MainTaskInfo::Closed || task->TaskState < HandedIn || !task->Row()) continue;
		// Here the reward is still to be taken, so the outcome is shown again; otherwise the next
		// task is due.
		if (task->TaskState == HandedIn && !task->IsGetReward)
			TaskbarModule::ShowOutcome(*task);
		else
			TaskbarModule::GetNewTask(*task);
	}
}

void SideTasks::OpenOldSideTask() {
	for (auto &[id, task] : Lists()) {
		auto *row = CSV::sidetask_list::Find(ToInt(id));
		// A list closed at task 10005 opens again once its end_id has become 10007. InitSideTask
		// passes closed lists by, so it can carry this one on only after this step.
		if (row && task->TipsState == MainTaskInfo::Closed && task->TaskID != row->end_id())
			task->TipsState = MainTaskInfo::Open;
	}
}

int SideTasks::GetSideTaskTips(int TaskID) {
	for (auto &row : CSV::sidetask_list::ms_table)
		if (row.start_id() <= TaskID && TaskID <= row.end_id()) return row.id();
	return 0;
}

int SideTasks::GetSideTaskTips(MainTaskInfo &task) { return task.TipsID = GetSideTaskTips(task.TaskID); }

bool SideTasks::SideBigTaskIsFinish(MainTaskInfo &task) {
	// A TipsID that names no list is first worked out anew from the id ranges, and noted in the
	// task.
	if (!CSV::sidetask_list::Find(task.TipsID)) GetSideTaskTips(task);
	auto *row = CSV::sidetask_list::Find(task.TipsID);
	return row && row->end_id() == task.TaskID;
}

// Tasks

void SideTasks::SideTaskTigger(int type, int para1) {
	for (auto &[id, task] : Lists()) {
		const auto *row = task->Row();
		if (task->TipsState != MainTaskInfo::Open || !row) continue;
		if (row->plot_trigger() != type || row->trigger_para() != para1) continue;
		// A story is at Runs from its beginning, so that state does not show that it has been
		// told.
		if (task->TaskState != Waits && !(task->IsStory() && task->TaskState == Runs)) continue;
		// Another one is being told, or its reward lies there: when that is closed, this is called again.
		if (LoadPanel::PanelIsActive(2, {"PlotPanel", "GetMainTaskRewardPanel"})) return;
		// Whoever did not accept at once is asked again, but not told the same story at each visit.
		if (task->TaskState == Waits && task->IsLookNoFinishTask) {
			if (auto offer = Open<MainTaskPanel>()) offer->Init(*task, OpenPanelType::剧情跳转);
		} else if (auto panel = Open<PlotPanel>()) {
			panel->Init(*task, 0);
		}
		return;
	}
}

bool SideTasks::IsNews(const MainTaskInfo &task) { return task.TaskState == Waits || task.TaskState == Done; }

bool SideTasks::HasSideNews() {
	return std::any_of(Lists().begin(), Lists().end(),
	                   [](auto &list) { return list.second->TipsState >= MainTaskInfo::Open && IsNews(*list.second); });
}

bool SideTasks::SideTaskIsFinish(int TaskID) {
	// The list counts as there as soon as it has come to the task, even if that still runs. At
	// 10005, the answer is yes for 10004 and 10005 and no for 10006. A list that the player does
	// not have gives no.
	auto *task = Lists().Find(AsText(GetSideTaskTips(TaskID)));
	return task && (*task)->TaskID >= TaskID;
}

bool SideTasks::SideIsHaveTask(int TaskID) {
	return std::any_of(Lists().begin(), Lists().end(), [&](auto &list) {
		return list.second->TaskID == TaskID && list.second->TipsState != MainTaskInfo::Closed;
	});
}

void SideTasks::DeleteSideTask(int TaskID) {
	for (auto &[id, task] : Lists()) {
		if (task->TaskID != TaskID) continue;
		// The key is copied because id refers into the entry that is being erased. The loop must
		// not go on after that, hence the return.
		Lists().Erase(std::string(id));
		return;
	}
}
