/*
 * Moves a task through its states and on to the next row of its chain. An event takes an ordinary
 * task from Runs to Done, and a second call hands it in: the goods are paid, then the closing
 * story, the reward window or new features follow. A story goes from Runs straight to HandedIn.
 * GetNewTask afterwards turns the same MainTaskInfo into the next task, so a story that had to
 * wait compares id and state before it plays. InitMainTask picks all this up again from the saved
 * state.
 */
#include "game/tasks/story/MainTaskChain.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/tasks/story/GetMainTaskRewardPanel.h"
#include "game/tasks/story/GetSideListRewardPanel.h"
#include "game/tasks/story/HandOver.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/PutAside.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/OpenMap.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tables/equipment_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>

using enum MainTaskInfo::State;

/// Whether a task belongs to the chain of an exploration map.
static bool IsOfMap(const CSV::maintask_def &row) { return row.goal_id() >= 100000 && row.goal_id() <= 100011; }

static void PlayPlot(MainTaskInfo &task);

/// After the story that is being told now, and what follows it.
static void PlayPlotLater(MainTaskInfo &task) {
	// By the time its turn comes the object may hold a later task, or the same one in another
	// state. The story would then be the wrong one and is dropped.
	auto tell = [waiting = task.weak_from_this(), id = task.TaskID, state = task.TaskState] {
		auto task = waiting.lock();
		if (task && task->TaskID == id && task->TaskState == state) PlayPlot(*task);
	};
	Singleton<PopupWindowManager>::Instance->PopupWindow(
	    {{.popup = tell, .finished = [] { return !LoadPanel::PanelIsActive("PlotPanel"); }}});
}

static void PlayPlot(MainTaskInfo &task) {
	// Only the story of another task makes this one wait; if the panel is showing this very task,
	// it is set up again at once.
	if (LoadPanel::PanelIsActive("PlotPanel") && !PlotPanel::Me->IsOf(task)) return PlayPlotLater(task);
	if (auto panel = Open<PlotPanel>()) panel->Init(task, 0);
}

static void PlayStart(MainTaskInfo &task) {
	if (task.Row()->start_plot()) PlayPlot(task);
}

// Done, and handed in

static void ShowReward(MainTaskInfo &task) {
	// Without a reward there is no window to go through, so the features open right away.
	if (!task.HasReward()) return TimeSchedule::OpenFunctionRightNow(task);
	if (auto panel = Open<GetMainTaskRewardPanel>()) panel->Init(task);
}

void MainTaskChain::ShowOutcome(MainTaskInfo &task) {
	if (task.Row()->end_plot())
		PlayPlot(task);
	else
		ShowReward(task);
}

static void Report(const MainTaskInfo &task) {
	TalkingDataMoudle::GameEventMonitor("主线任务" + AsText(task.TaskID) + "完成");
	SceneEventSpeed::UpdateSpeed(1);
}

void MainTaskChain::GoOnAfterPlot(MainTaskInfo &task) {
	// The state tells which story is over. At HandedIn it was the closing one, so the reward is
	// next.
	if (task.TaskState == HandedIn) return ShowReward(task);
	if (task.TaskState == NoneLeft) return;
	// It may have been done before its first story was over; then the second one follows.
	if (task.TaskState == Done || (task.TaskState == Runs && task.IsStory())) return UpdateMainTaskState(task);
	// A task that still waits to be accepted gets here, and so does a running one that is no
	// story.
	if (auto panel = Open<MainTaskPanel>()) panel->Init(task, OpenPanelType::剧情跳转);
	task.IsLookNoFinishTask = true; // so its story need not be told again
}

static void FinishStory(MainTaskInfo &task) {
	constexpr int FirstOfAutumn = 13300000, LastOfAutumn = 13300032;
	// A story skips Done and with it GiveThings, and goes to ShowReward directly instead of
	// through ShowOutcome.
	task.TaskState = HandedIn;
	Report(task);
	// Both ends count, so 33 ids are reported a second time under their names.
	if (task.TaskID >= FirstOfAutumn && task.TaskID <= LastOfAutumn)
		TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", "任务完成", DescFormat::GetDesc(task.Row()->task_name()));
	ShowReward(task);
}

static bool GiveThings(MainTaskInfo &task) {
	if (HandOver::ThingsOf(task).Pay()) return true;
	// LookAgain has HandOver set the task from Done back to Runs, so that the player can go on
	// collecting.
	MainTaskChain::LookAgain(task);
	Toast(Costs::NotEnough);
	return false;
}

static void NoteDone(MainTaskInfo &task) {
	task.TaskState = Done;
	Toast(1387);
}

/// Those of an exploration map are handed in on its own screen, but for the first one.
static void FinishOnMap(MainTaskInfo &task) {
	constexpr int First = 14000001;
	// While the map's own screen is not there, the call is passed over and the task stays at Runs.
	if (!NewMap_2::NewSceneMapPanel::Me || task.TaskState != Runs) return;
	NoteDone(task);
	const auto *row = task.Row();
	// The others stay at Done. The first goes on to HandedIn in the same call, and shows something
	// only if it has a closing story or a reward.
	if (task.TaskID != First || !row) return;
	task.TaskState = HandedIn;
	if (row->end_plot() || task.HasReward()) MainTaskChain::ShowOutcome(task);
}

void MainTaskChain::UpdateMainTaskState(MainTaskInfo &task) {
	if (task.TaskType == MainTaskInfo::OfMap) return FinishOnMap(task);
	// Tasks of a book end at Done here; nothing below pays for them, rewards them or begins
	// another.
	if (task.TaskType == MainTaskInfo::OfBook) {
		if (task.TaskState == Runs) task.TaskState = Done;
		return;
	}
	const auto *row = task.Row();
	// IsGetReward keeps a task whose reward was taken from being handed in a second time.
	if (!row || task.TaskState == Waits || task.TaskState == NoneLeft || task.IsGetReward) return;
	// The event that fulfils an ordinary task just marks it as done. The player's own call later
	// finds it at Done and goes on below.
	if (task.TaskState == Runs) {
		if (task.IsStory())
			FinishStory(task);
		else
			NoteDone(task);
		if (NewMap_2::OutMapMainPanel::Me) NewMap_2::OutMapMainPanel::Me->InitTaskList();
		return;
	}
	// Only Done pays. A task at HandedIn whose reward was not taken comes through here too, and
	// sees its outcome again without paying twice.
	if (task.TaskState == Done && !GiveThings(task)) return;
	task.TaskState = HandedIn;
	Report(task);
	ShowOutcome(task);
}

void MainTaskChain::UpdateMainTaskbarState_Type245(MainTaskInfo &task) {
	constexpr int UseWidget = 245, Exploration = 2;
	const auto *row = task.Row();
	if (!row || task.TaskState != Runs || row->task_type() != UseWidget) return;
	const MapWidgetNature *widget = nullptr;
	// On an exploration map type_para1 names the widget itself. Elsewhere it is the key of a
	// part_respond_event_def row, which holds the ids to look for.
	if (IsOfMap(*row))
		widget = MapInfoModule::GetMapWidgetNature(Exploration, row->goal_id(), row->type_para1());
	else if (auto *element = CSV::part_respond_event_def::Find(row->type_para1()))
		widget = MapInfoModule::GetMapWidgetNature(0, element->instance_id(), element->id());
	if (!widget) return;
	// The count is taken over from the widget, not added to, so uses from before the task began
	// count as well. With type_para2 at 3 and a widget used 3 times already, the task is done at
	// the first look.
	task.FinishNum = widget->finishTimes;
	if (task.FinishNum >= row->type_para2()) UpdateMainTaskState(task);
}

/// Whether he has done so much of what a task asks for that nothing of it is left to do.
static bool HasRunOut(const CSV::maintask_def &row) {
	enum { ItemsUsed = 205, CampFights = 217, ArtifactLevels = 224, Research = 239 };
	switch (row.task_type()) {
	case ItemsUsed: // he wears all the gear that he has
		return row.type_para1() == PropType::Equipment && BackpackModule::GetPropNum(PropType::Equipment) == 0;
	case CampFights:
		return LostLandModule::GetLostLandChallengeLv(PlayerData::Me->ThisLostLandInfo->MapID) > 0 &&
		       !LostLandModule::IsHaveBoss();
	case ArtifactLevels: return ArtifactModule::AllArtifactIsLvMax();
	case Research: return ScienceCityModule::GetProjectMinLv() > 1 && ScienceCityModule::GetProjectIsMax();
	default: return false;
	}
}

/// In the bag or on the hero.
static bool OwnsPieceOfGear(int name, int stars) {
	// Several rows may share a name_id, and one with more stars will do: if 2 stars are asked for,
	// a piece with 3 counts.
	return std::ranges::any_of(CSV::equipment_def::ms_table, [=](auto &piece) {
		return piece.name_id() == name && piece.equip_star() >= stars &&
		       (BackpackModule::GetPropNum(PropType::Equipment, piece.id()) > 0 ||
		        HeroInfo::Wears(piece.equip_type(), piece.id()));
	});
}

void MainTaskChain::LookAgain(MainTaskInfo &task) {
	const auto *row = task.Row();
	// Comes first because it may turn Done into Runs. The test below would otherwise send such a
	// task away before anything is looked at again.
	HandOver::LookForThings(task);
	if (!row || task.TaskState != Runs) return;
	int type = row->task_type();
	// Stands before the switch, so that a task with nothing left to do is completed even if its
	// count falls short.
	if (HasRunOut(*row)) return UpdateMainTaskState(task);
	switch (type) {
	case 1:
		// Done is set directly, so the message of NoteDone does not appear.
		if (BuildGenerate::IsHaveBuild(row->type_para1())) task.TaskState = Done;
		break;
	case 2:
	case 4:
	case 6: TaskbarModule::SideTaskType(task, type, 0, 0, 0); break;
	case 3:
	case 5:
	case 63: TaskbarModule::SideTaskType_2(task, type, 0, 0, 0); break;
	case 64:
		if (row->new_flag() == 0) TaskbarModule::SideTaskType(task, type, 0, 0, 0);
		break;
	case 67: // whoever has made it before needs no second one
		if (row->new_flag() == 0 && OwnsPieceOfGear(row->type_para1(), row->type_para2())) UpdateMainTaskState(task);
		break;
	case 245: TaskbarModule::UpdateMainTaskbarState_Type245(task); break;
	}
}

// The next one

static void Begin(MainTaskInfo &task, int id) {
	// The object still carries the progress of the last task. If IsGetReward stayed set,
	// UpdateMainTaskState would turn the new task away. The state is left to the caller.
	task.TaskID = id;
	task.FinishNum = 0;
	task.IsGetReward = task.IsLookNoFinishTask = false;
	task.TaskPropList.clear();
}

static void BeginNext(MainTaskInfo &task) {
	constexpr int RainyTask = 57;
	Begin(task, task.TaskID + 1);
	if (task.TaskID == RainyTask) WeatherMoudle::LetItRain();
	// Used without a test for null: GetNewTask calls this only after it has found the row with the
	// next id.
	const auto *row = task.Row();
	bool isStory = task.IsStory(), isAtOnce = row->plot_trigger() == MainTaskInfo::AtOnce;
	bool isHere =
	    row->plot_trigger() == MainTaskInfo::OnScene && row->trigger_para() == PlayerData::GetHero()->MoveState.MapID;
	// An ordinary task with an OnScene trigger starts at Waits and has to be accepted. A story, or
	// whatever begins at once, runs from the start.
	task.TaskState = isStory || isAtOnce ? Runs : Waits;
	// On the hero's present map only a story is told right away; an ordinary OnScene task goes on
	// waiting.
	if (isAtOnce)
		PlayStart(task);
	else if (isStory && isHere)
		PlayPlot(task);
	MainTaskChain::UpdateMainTaskbarState_Type245(task);
	if (isAtOnce && !row->start_plot()) { // after a story the task's own screen looks
		MainTaskChain::LookAgain(task);
		TaskbarModule::UpdateTask();
	}
	OpenMap::Refresh();
}

/// A page that came with the last task's reward is read first. Should the game end meanwhile, it is done at its entry.
static void FinishList(MainTaskInfo &task) {
	task.TipsState = MainTaskInfo::Rewarded;
	auto show = [waiting = task.weak_from_this()] {
		auto task = waiting.lock();
		// The list may have moved on from Rewarded while this waited, and its reward is then not
		// shown again.
		if (!task || task->TipsState != MainTaskInfo::Rewarded) return;
		if (auto panel = Open<GetSideListRewardPanel>()) panel->Init(*task);
	};
	if (!PutAside::IsNoticeOpen()) return show();
	Singleton<PopupWindowManager>::Instance->PopupWindow(
	    {{.popup = show, .finished = [] { return !LoadPanel::PanelIsActive("GetSideListRewardPanel"); }}});
}

/// He is told when he has read what came with the last reward.
static void EndChain(MainTaskInfo &task) {
	constexpr int StoryRests = 3028;
	// GetNewTask tests for this state, so the message is not queued again at its next call.
	// InitMainTask still looks for a following row, and the chain goes on if the table has grown.
	task.TaskState = NoneLeft;
	auto tell = [] {
		if (auto panel = Open<ShowHintInfoPanel>()) panel->Init(Word(Words::Note), Word(StoryRests));
	};
	Singleton<PopupWindowManager>::Instance->PopupWindow(
	    {{.popup = tell, .finished = [] { return !LoadPanel::PanelIsActive("ShowHintInfoPanel"); }}});
}

void MainTaskChain::GetNewTask(MainTaskInfo &task) {
	if (task.TaskID) {
		const auto *row = task.Row();
		if (!row) return;
		// The chain of a map goes on by goal_id, not by the next number.
		if (IsOfMap(*row)) return GetOutMapNewMainTask(row->goal_id(), task);
	}
	// A TaskID of 0 means that nothing has begun, and the first task is then number 1. NoneLeft
	// passes as well, since rows may have been added.
	if (task.TaskID == 0 || task.TaskState >= HandedIn) {
		// Has to come before the search for TaskID + 1, because the number after the last task of
		// a list may belong to another list.
		if (task.TaskID > TaskbarModule::GetSideTaskStartID() && TaskbarModule::SideBigTaskIsFinish(task))
			FinishList(task);
		else if (CSV::maintask_def::Find(task.TaskID + 1))
			BeginNext(task);
		else if (task.TaskID && task.TaskState != NoneLeft)
			EndChain(task);
	}
	TaskbarModule::SideTipsTrigger();
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->SetArtifactRedPoint();
}

void MainTaskChain::GetOutMapNewMainTask(int MapID, MainTaskInfo &task) {
	if (task.TaskID == 0 || task.TaskState >= HandedIn) {
		for (auto &row : CSV::maintask_def::ms_table) {
			// The first match in table order is taken, so the chain relies on its rows coming in
			// ascending order. With TaskID 0 no id is too low.
			if (row.goal_id() != MapID || row.is_main_task() != 1 || row.id() <= task.TaskID) continue;
			Begin(task, row.id());
			task.TaskState = Runs;
			if (row.plot_trigger() == MainTaskInfo::AtOnce) PlayStart(task);
			UpdateMainTaskbarState_Type245(task);
			break;
		}
	}
	// Had a next task been found, the state would be Runs by now. HandedIn therefore means that
	// this chain has come to its end.
	if (task.TaskState == HandedIn) task.TaskState = NoneLeft;
	TaskbarModule::SideTipsTrigger();
}

// Entering a game

/// The table may have lost a task; the chain then goes on from the one before it.
static int LastTaskUpTo(int id) {
	// If 41 was saved and the table has 1 to 40 and 42, the answer is 40. It does not fall below
	// 1.
	int last = 1;
	for (auto &row : CSV::maintask_def::ms_table)
		if (row.id() <= id) last = std::max(last, row.id());
	return last;
}

void MainTaskChain::InitMainTask() {
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	// With nothing begun, GetNewTask starts number 1, and the rest of this method then goes over
	// that task too.
	if (task.TaskID < 1) {
		task.TaskID = 0;
		GetNewTask(task);
	}
	if (task.TaskID > 1 && !task.Row()) task.TaskID = LastTaskUpTo(task.TaskID);
	const auto *row = task.Row();
	if (!row) return;

	bool isStory = task.IsStory(), isAtOnce = row->plot_trigger() == MainTaskInfo::AtOnce;
	if (task.TaskState == NoneLeft) {
		if (CSV::maintask_def::Find(task.TaskID + 1)) GetNewTask(task);
	} else if (task.TaskState == HandedIn) {
		// The next one had not been drawn yet.
		if (task.IsGetReward) return TimeSchedule::OpenFunctionRightNow(task);
		// The game ended before the reward was taken, so the closing story or the reward is shown
		// once more.
		if (!isStory) return ShowOutcome(task);
		// A story goes back to Runs instead. When it has been told again, GoOnAfterPlot completes
		// it and thereby brings up its reward.
		task.TaskState = Runs;
		if (isAtOnce) PlayStart(task);
	} else if (isStory || (isAtOnce && task.TaskState == Waits)) {
		task.TaskState = Runs;
		if (isAtOnce) PlayStart(task);
	}
}
