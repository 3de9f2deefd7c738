/*
 * Shows a task with its progress, reward and button, and carries out what the button says. Show
 * notes the task and where it was opened from, has LookAgain bring it up to date and then draws
 * it; Frame draws again when id, state or count have changed. Opened from the icon on the main
 * screen, a task that is tied to an object or a trigger gets a mere Confirm, and Act leaves its
 * state alone.
 */
#include "game/tasks/story/TaskDetails.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"

COMPONENT_NAME(TaskDetails)

using enum MainTaskInfo::State;

static bool IsMain(const MainTaskInfo &task) { return task.TaskID < TaskbarModule::GetSideTaskStartID(); }

/// Whoever was taken elsewhere in the middle of a reward can ask for it again.
static bool CanHandIn(const MainTaskInfo &task) {
	return task.TaskState == Done || (task.TaskState == HandedIn && !task.IsGetReward);
}

// Texts

std::string TaskDetails::Title(const MainTaskInfo &task) {
	const auto *row = task.Row();
	// The name of a side task stands in the title, so Show leaves the Name line empty for it. For
	// a main task it is the other way round.
	return IsMain(task) || !row ? Word(1381) : DescFormat::GetDesc(row->task_name());
}

/// The number of a main task, or the list to which a side task belongs.
static std::string Number(const MainTaskInfo &task) {
	if (IsMain(task)) return Word(70) + Word(Words::Colon) + AsText(task.TaskID);
	auto *list = CSV::sidetask_list::Find(task.TipsID);
	return list ? DescFormat::GetDesc(list->big_sidetask_name()) : "";
}

/// "Under way: 3/5"
static std::string Progress(const MainTaskInfo &task, const CSV::maintask_def &row) {
	if (task.TaskState != Runs && task.TaskState != Done) return "";
	int type = row.task_type(), whole = row.type_para4();
	// These types have no count of their own and read 0/1, then 1/1.
	bool isDone = task.TaskState == Done, isOneStep = type == 65 || type == 68 || type == 69;
	if (isOneStep) whole = 1;
	if (whole == 0) return "";
	// A done task shows the whole count whatever FinishNum says: with 3 of 5 noted, it still reads
	// 5/5.
	int part = isDone ? whole : isOneStep ? 0 : task.FinishNum;
	return Word(isDone ? Words::Done : Words::UnderWay) + Word(Words::Colon) + AsText(part) + "/" + AsText(whole);
}

/// What there is to do, and how far that is.
static std::array<std::string, 2> Description(const MainTaskInfo &task, OpenPanelType openedFrom) {
	const auto &row = *task.Row();
	if (openedFrom == OpenPanelType::点击主界面图标) {
		// These texts stand alone; the second part stays empty and no progress follows.
		if (task.TaskState == Waits && !row.pre_desc().empty()) return {DescFormat::GetDesc(row.pre_desc())};
		if (task.TaskState == Done && !row.post_desc().empty()) return {DescFormat::GetDesc(row.post_desc())};
	}
	return {DescFormat::GetDesc(row.task_desc()), "\n" + InRed(Progress(task, row))};
}

std::array<std::string, 2> TaskDetails::InOneLine(const MainTaskInfo &task) {
	if (!task.Row()) return {};
	auto parts = Description(task, OpenPanelType::点击主界面图标);
	for (std::string &part : parts) part = Replace(part, "\n", "  ");
	return parts;
}

static int Caption(const MainTaskInfo &task, OpenPanelType openedFrom) {
	constexpr int Accept = 1384, Claim = 1385;
	const auto &row = *task.Row();
	bool isFromScreen = openedFrom == OpenPanelType::点击主界面图标;
	// The conditions here and in the next line match those in Act and have to change together with
	// them. Confirm stands where Act will neither hand in nor accept.
	if (CanHandIn(task)) return isFromScreen && row.obj_id() ? Words::Confirm : Claim;
	if (task.TaskState == Waits) return isFromScreen && (row.obj_id() || row.plot_trigger()) ? Words::Confirm : Accept;
	return task.TaskState == Runs ? Words::UnderWay : Words::Done;
}

// The view

void TaskDetails::Created() {
	SetText("DescTitle", Word(1382));
	SetText("Reward/Title", Word(Words::TaskReward));
}

std::array<int, 3> TaskDetails::StateOf(const MainTaskInfo &task) {
	return {task.TaskID, task.TaskState, task.FinishNum};
}

/// What it waits for may come while he reads: a day begins, or the sawmill has made another plank.
void TaskDetails::Frame() {
	auto task = mainTaskInfo.lock();
	// If the task is gone, the last view simply stays.
	if (task && StateOf(*task) != shown) Show(*task, openPanelType);
}

void TaskDetails::Show(MainTaskInfo &task, OpenPanelType openedFrom) {
	mainTaskInfo = task.weak_from_this();
	openPanelType = openedFrom;
	TaskbarModule::LookAgain(task);
	// Taken after LookAgain, which may change state or count; otherwise the next Frame would find
	// a difference and draw everything again. It also stands before the test for a row, so that a
	// task without one is not tried anew at each frame.
	shown = StateOf(task);
	if (!task.Row()) return;
	SetText("Num", Number(task));
	SetText("Name", IsMain(task) ? DescFormat::GetDesc(task.Row()->task_name()) : "");
	auto [what, progress] = Description(task, openedFrom);
	SetText("Desc", what + progress);
	SetButton(task);
	ShowRewards(task);
}

/// It stands out while there is something to accept or to hand in.
void TaskDetails::SetButton(const MainTaskInfo &task) {
	bool isWaiting = task.TaskState == Waits || CanHandIn(task);
	SetText("True/Text", Word(Caption(task, openPanelType)));
	ShowAsMain(At("True"), isWaiting);
}

void TaskDetails::ShowRewards(const MainTaskInfo &task) {
	At("Reward")->Show(task.HasReward());
	if (task.HasReward()) Find<RewardList>("Reward/List")->Show(task.GetRewards(1));
}

void TaskDetails::Act() {
	// The lock holds the task for the whole call, whatever the steps below do to its list. If it
	// is gone already, row is null and both branches are skipped.
	auto task = mainTaskInfo.lock();
	const auto *row = task ? task->Row() : nullptr;
	bool isFromScreen = openPanelType == OpenPanelType::点击主界面图标;
	if (row && CanHandIn(*task) && !(isFromScreen && row->obj_id())) {
		TaskbarModule::UpdateMainTaskState(*task);
	} else if (row && task->TaskState == Waits && !(isFromScreen && (row->obj_id() || row->plot_trigger()))) {
		// The state has to be set before LookAgain, which passes over a task that does not run.
		// What the task asks for may be there already, and it can then be done as soon as it is
		// accepted.
		task->TaskState = Runs;
		task->IsLookNoFinishTask = false;
		TaskbarModule::LookAgain(*task);
		TaskbarModule::UpdateTask();
	}
	TaskbarModule::UpdateTaskbarState_Type69();
	// Reached even when nothing was handed in or accepted. On the map screen, a Confirm can thus
	// lead on to a side task that is due on the hero's map.
	if (LoadPanel::PanelIsActive("SceneMapPanel"))
		TaskbarModule::SideTaskTigger(MainTaskInfo::OnScene, PlayerData::GetHero()->MoveState.MapID);
}
