/*
 * Shows either the list of tasks or a single one, in the same window. It opens with the list;
 * Offer replaces that with one task and remembers whom to tell the result. isLookTask separates a
 * task opened from the list, from which he goes back to the list, from an offered one, from which
 * he leaves the panel. The main button accepts, hands in or merely closes, depending on the task's
 * state, and whichever way the panel closes, the callback is called once at most.
 */
#include "game/modes/exploration/events/OutMapTaskPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/costs/ItemList.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/story/TaskDetails.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/maintask_def.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapTaskPanel)
SCREEN(OutMapTaskPanel, .taps = Screen::Guided)

namespace {

enum : int {
	TasksTab = 32,
	HandOver = 1160,
	WhatToDo = 1382,
	Accept = 1384,
	Decline = 1388,
	Main = 1833,
	NoTasks = 1839,
	Brings = 1917
};

} // namespace

void OutMapTaskPanel::Created() {
	for (const char *way : {"Ret", "TaskInfo/False"}) OnClick(way, &OutMapTaskPanel::OnClickRet);
	OnClick("TaskInfo/True", &OutMapTaskPanel::OnClickTaskBtn);
	SetText("TaskInfo/DescTitle", Word(WhatToDo));
	SetText("TaskInfo/Reward/Title", Word(Words::TaskReward));
	SetText("TaskInfo/False/Text", Word(Decline));
	TaskbarModule::UpdateTaskbarState_Type70(0, 0);
	TaskbarModule::UpdateTaskbarState_Type71(0, 0, 0);
	// The list is built even when Offer follows; ShowTask then hides it.
	ShowList();
}

// The list

void OutMapTaskPanel::ShowList() {
	isLookTask = false;
	mainTaskInfo = nullptr;
	SetText("Title", Word(TasksTab));
	At("SideTaskList")->Show(true);
	At("TaskInfo")->Show(false);
	// The list is built again whenever he comes back from a task, so the old entries must go first
	// or they would stand there twice.
	for (const NodeRef &entry : At("SideTaskList/Scroll View/Viewport/Content")->Children()) entry->Remove();
	// The main task stays in the list after it was handed in, then marked as finished. It takes no
	// number, so the line for an empty list below can appear although a main task is shown.
	if (auto task = MapTasks::MainTask()) AddEntry(task, Word(Main), task->TaskState < MainTaskInfo::HandedIn);
	int number = 0;
	for (const auto &task : OutMapSystem::Instance->sceneTaskList)
		if (task->Row() && task->TipsState >= MainTaskInfo::Open && task->TaskState <= MainTaskInfo::Done)
			AddEntry(task, AsText(++number), task->TipsState == MainTaskInfo::Open);
	SetText("SideTaskList/Null", number == 0 ? Word(NoTasks) : "");
}

void OutMapTaskPanel::AddEntry(const std::shared_ptr<MainTaskInfo> &task, const std::string &label, bool isOpen) {
	NodeRef entry = PanelUtil::CloneObj(At("SideTaskList/Item"), At("SideTaskList/Scroll View/Viewport/Content"));
	entry->name = AsText(task->TaskID);
	entry->Find<Text>("Index")->text = label;
	entry->Find<Text>("Name")->text = DescFormat::GetDesc(task->Row()->task_name());
	entry->Find<Text>("Reward")->text = task->HasReward() ? Word(Brings) + Listed(task->GetRewards(1)) : "";
	entry->Find<Text>("Button/Text")->text = Word(Words::Look);
	entry->At("Button")->Show(isOpen);
	entry->At("Finish")->Show(!isOpen);
	// Marks the entries where something is to be done: a task not yet begun, or one ready to be
	// handed in.
	entry->At("Button/Image")->Show(task->TaskState == MainTaskInfo::Waits || task->TaskState == MainTaskInfo::Done);
	// The entry holds the task itself, so it opens the right one even if the order of the list has
	// changed since.
	entry->Find<Button>("Button")->click.Add([this, task] {
		isLookTask = true;
		ShowTask(task);
	});
}

// One task

void OutMapTaskPanel::Offer(int taskID, Callback then) {
	callback = std::move(then);
	SetText("Title", Word(TasksTab));
	// A task already taken on is shown as it stands, so the same person serves for handing it in;
	// only an unknown one is made anew.
	auto task = MapTasks::Find(taskID);
	ShowTask(task ? task : MapTasks::Offered(taskID));
}

void OutMapTaskPanel::ShowTask(const std::shared_ptr<MainTaskInfo> &task) {
	mainTaskInfo = task;
	if (!task->Row()) return Close(Closed);
	At("SideTaskList")->Show(false);
	At("TaskInfo")->Show(true);
	// Must come before the state is read: a goal met in the meantime changes the button, the help
	// text and the progress below.
	MapTasks::Recheck(*task);
	bool isOffered = task->TaskState == MainTaskInfo::Waits && !isLookTask;
	At("TaskInfo/False")->Show(isOffered);
	int whenDone = task->Row()->type_para5() == 1 ? HandOver : Words::Claim;
	// An offered task reads Accept and a finished one HandOver or Claim. Otherwise it is OK, which
	// only closes the panel, as for a running task or a waiting one opened from the list.
	SetText("TaskInfo/True/Text", Word(isOffered                               ? Accept
	                                   : task->TaskState == MainTaskInfo::Done ? whenDone
	                                                                           : Words::OK));
	SetText("TaskInfo/Name", DescFormat::GetDesc(task->Row()->task_name()));
	auto [what, progress] = TaskDetails::InOneLine(*task);
	std::string help = task->TaskState < MainTaskInfo::Done ? DescFormat::GetDesc(task->Row()->task_tips()) : "";
	SetText("TaskInfo/Desc", what + progress + (help.empty() ? "" : "\n" + help));
	At("TaskInfo/Reward")->Show(task->HasReward());
	if (task->HasReward()) Find<RewardList>("TaskInfo/Reward/List")->Show(task->GetRewards(1));
}

void OutMapTaskPanel::OnClickRet() { isLookTask ? ShowList() : Close(Closed); }

void OutMapTaskPanel::OnClickTaskBtn() {
	if (!mainTaskInfo) return;
	// Keeps the task alive past Close, which may destroy the panel. After it only this copy, the
	// row and the story number are used, no members.
	auto task = mainTaskInfo;
	const auto &row = *task->Row();
	int story = 0;
	if (task->TaskState == MainTaskInfo::Done) {
		// The things may have gone since the task was found done. Nothing is closed then, and the
		// task is shown again in its new state.
		if (!MapTasks::HandIn(*task)) {
			Toast(Costs::NotEnough);
			return ShowTask(task);
		}
		if (auto panel = Open<OutMapEventSettlePanel>()) panel->Init(*task, {});
		Close(Rewarded);
		story = row.end_plot();
	} else if (task->TaskState == MainTaskInfo::Waits && !isLookTask) {
		MapTasks::Accept(task);
		Close(Accepted);
		story = row.start_plot();
	} else {
		return Close(Closed);
	}
	if (OutMapMainPanel::Me) OutMapMainPanel::Me->InitTaskList();
	// Told last, when the panel is closed and the main panel's task list is already up to date.
	if (story > 0) MapElementModule::Tell(story);
}

void OutMapTaskPanel::Close(int result) {
	// Emptied before the close, so the callback outlives the panel and can't be called a second
	// time.
	auto then = std::exchange(callback, {});
	LoadPanel::ClosePanel(node);
	if (then) then(result);
}

} // namespace NewMap_2
