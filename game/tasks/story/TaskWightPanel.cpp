/*
 * Lists the tasks that belong to one place on a map and leads on to a task or to a trade. Init
 * finds the place's row in the table, and SetTaskButton builds one item for each candidate whose
 * obj_id matches it. A tap on an item stores its task in ClickTaskID, which the Look button reads.
 * The list is built anew whenever the panel is uncovered, so the choice is kept outside the items.
 */
#include "game/tasks/story/TaskWightPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/ItemList.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/elements/exchange/MysteriousOldManPanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(TaskWightPanel)

using enum MainTaskInfo::State;

static constexpr const char *List = "Right/Scroll View/Viewport/Content";

void TaskWightPanel::Created() {
	OnClick("Ret", &TaskWightPanel::OnClose);
	OnClick("Left/ExchangeBtn", &TaskWightPanel::OnClickExchange);
	OnClick("Right/LookBtn", &TaskWightPanel::OnClickTaskBtn);
	Uncovered::screens->Add(*this, [this] { SetTaskButton(); }); // he may have exchanged what a task asks for
	SetText("Right/Name", Word(1836));
	SetText("Right/LookBtn/Text", Word(Words::Look));
	SetText("Left/ExchangeBtn/Text", Word(Words::Exchange));
}

void TaskWightPanel::Init(const MapWidgetNature &Weight) {
	part_Respond_Event_Def = CSV::part_respond_event_def::Get(Weight.ID);
	// Without a row there is nothing to show, and the pointer stays null, which the other methods
	// check.
	if (!part_Respond_Event_Def) return OnClose();
	const auto &row = *part_Respond_Event_Def;
	SetText("Title", DescFormat::GetDesc(row.name()));
	SetText("Left/Name", DescFormat::GetDesc(row.name()));
	SetText("Left/Desc", DescFormat::GetDesc(row.desc_begin()));
	auto icon = Find<Image>("Left/Icon");
	icon->sprite = LoadSprite::GetPartRespond(row.resource_id());
	icon->NativeSize();
	At("Left/ExchangeBtn")->Show(row.type_para1() != 0);
	SetTaskButton();
}

// Tasks

/// The main task, and what the player is to do next in each list of side tasks.
static std::vector<int> Candidates() {
	// Put in first, the main task heads the list if it belongs here.
	std::vector<int> tasks{PlayerData::Me->mainTaskInfo->TaskID};
	// The comparison leans on the order of the enum: states after Done drop out. Lists that share
	// a TaskID add it once.
	for (auto &[id, task] : GameInfoData::Me->SideTaskDic)
		if (task->TaskState <= Done && !Util::ArrayContain(tasks, task->TaskID)) tasks.push_back(task->TaskID);
	return tasks;
}

void TaskWightPanel::SetTaskButton() {
	// Uncovered may call this before Init has set a row.
	if (!part_Respond_Event_Def) return;
	DeleteNoUsePanel::DeleteChild(At(List), "");
	bool hasTask = false;
	for (int id : Candidates()) {
		auto *row = CSV::maintask_def::Find(id);
		// An obj_id of 0 means that the task belongs to no place. For a place with id 12, only
		// tasks with obj_id 12 pass.
		if (!row || row->obj_id() == 0 || row->obj_id() != part_Respond_Event_Def->id()) continue;
		AddTask(id);
		hasTask = true;
	}
	SetText("Right/Null", hasTask ? "" : Word(1838));
	At("Right/LookBtn")->Show(hasTask);
	// The new items know nothing of the earlier choice, so it is applied again. While it is 0, the
	// Look button does not appear ready.
	OnClickTaskItem(ClickTaskID);
}

// The task must have a row in the table, for it is used unchecked; SetTaskButton has made sure of
// that.
void TaskWightPanel::AddTask(int TaskID) {
	const auto &row = *CSV::maintask_def::Find(TaskID);
	NodeRef item = PanelUtil::CloneObj(At("Right/Item"), At(List));
	// OnClickTaskItem recognises the item by this name.
	item->name = AsText(TaskID);
	item->Find<Text>("Name")->text = DescFormat::GetDesc(row.task_name());
	Costs rewards = Costs::Of(row.reward_auxiliary_type(), row.reward_auxiliary_id(), row.reward_auxiliary_num());
	item->Find<Text>("Reward")->text = Word(580) + Listed(rewards);
	auto *task = TaskbarModule::GetTask(TaskID);
	// Must come before the red point, which depends on the state. A running side task gets no
	// point, a running story task does.
	if (task) TaskbarModule::LookAgain(*task);
	item->At("RedPoint")
	    ->Show(task &&
	           (task->TaskState == Waits || task->TaskState == Done || (task->TaskState == Runs && task->IsStory())));
	item->Find<Button>("")->click.Add([this, TaskID] { OnClickTaskItem(TaskID); });
}

void TaskWightPanel::OnClickTaskItem(int TaskID) {
	ClickTaskID = TaskID;
	for (NodeRef item : At(List)->Children())
		item->Find<Image>("")->sprite = LoadSprite::GetCommen(item->name == AsText(TaskID) ? "TaskBG_2" : "TaskBG_1");
	ShowAsReady(At("Right/LookBtn"), ClickTaskID > 0);
}

void TaskWightPanel::OnClickTaskBtn() {
	// With nothing chosen the panel stays open and only a toast appears.
	if (ClickTaskID < 1) return Toast(1837);
	OnClose();
	auto *task = TaskbarModule::GetTask(ClickTaskID);
	if (!task) return;
	// Waiting tasks and all story tasks go to PlotPanel. A side task that is done, for example,
	// goes to MainTaskPanel, marked as opened from the map.
	if (task->TaskState != Waits && !task->IsStory()) {
		if (auto panel = Open<MainTaskPanel>()) panel->Init(*task, OpenPanelType::点击地图原件);
	} else {
		if (auto panel = Open<PlotPanel>()) panel->Init(*task, 0);
	}
}

template<class T> static void Trade(MapWidgetNature &place) {
	if (auto trader = Open<T>()) trader->Init(place);
}

void TaskWightPanel::OnClickExchange() {
	constexpr int OldMan = 4;
	if (!part_Respond_Event_Def) return;
	const auto &row = *part_Respond_Event_Def;
	// Looked up at each tap, since the panel keeps only the table row; if the place is not found,
	// nothing opens. This panel stays open beneath the trade, so its list is refreshed on the way
	// back.
	auto *place = MapInfoModule::GetMapWidgetNature(row.instance_type(), row.instance_id(), row.id());
	if (!place) return;
	// A type_para2 of 4 opens the old man's panel, any other value the walking trader's.
	if (row.type_para2() == OldMan)
		Trade<MysteriousOldManPanel>(*place);
	else
		Trade<WalkerBusinessmanPanel>(*place);
}
