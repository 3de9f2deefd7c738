/*
 * Draws a festival's task list and its bar of reward boxes, and passes taps on to FestivalTasks,
 * which holds the rules and changes the save. InitTask is the entry point and rebuilds both
 * halves; Frame calls it again when the task record changes. After a successful claim or an opened
 * box the whole FestivalPanel is reset, while a tap that achieves nothing explains itself with a
 * tip or a preview.
 */
#include "game/modes/festivals/holiday/FestivalTaskPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/holiday/FestivalTasks.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/daily/TaskBookPage.h"
#include "game/ui/Toast.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"
#include "tables/maintask_def.h"

#include <algorithm>

COMPONENT_NAME(FestivalTaskPage)

void FestivalTaskPage::InitTask(int ShopID) {
	enum { CollectPoints = 2479, Collected };
	book = ShopID;
	FestivalTasks tasks(book);
	if (!tasks.Row()) return;
	// Has to come before the list is built: InitTaskList leaves out tasks that have no record yet.
	tasks.Begin();
	SetText("Hint", Word(CollectPoints));
	SetText("Collected", Format(Word(Collected),
	                            PropModule::GetPropName(tasks.Row()->task_item_type(), tasks.Row()->task_item_id())) +
	                         AsText(tasks.Collected()));
	InitTaskList(tasks);
	InitTaskProgress(tasks);
}

void FestivalTaskPage::Frame() {
	// Until InitTask has set a book there is nothing to redraw, and the record is not looked at.
	if (book && watch.HasChanged(GameInfoData::Me->festival->FestivalTaskDic)) InitTask(book);
}

/// First what can be handed in, then what is nearest to its end.
void FestivalTaskPage::InitTaskList(const FestivalTasks &tasks) {
	constexpr int AllHandedIn = 8562;
	struct Entry {
		float order;
		int id;
		std::shared_ptr<MainTaskInfo> task;
	};
	std::vector<Entry> entries;
	std::string later;
	auto [first, last] = std::pair(tasks.Row()->task_id_start(), tasks.Row()->task_id_end());
	for (auto &entry : CSV::holiday_task_list_def::ms_table.Between(first, last)) {
		auto task = FestivalTasks::Find(entry.id());
		auto *row = task ? task->Row() : nullptr;
		if (!row) continue;
		if (!FestivalTasks::IsUnlocked(entry.id())) {
			// Locked tasks are not listed. The first of their tips that contains this character is
			// kept, to be shown if the list stays empty.
			bool namesMonth = entry.unlock_tips().find("月") != std::string_view::npos;
			if (later.empty() && namesMonth) later = DescFormat::GetDesc(entry.unlock_tips());
		} else if (task->TaskState < MainTaskInfo::HandedIn) {
			// The list is sorted upwards: a finished task gets -1, 3 of 4 gets 0.25 and 1 of 4
			// gets 0.75. A target of 0 counts as no progress, which also avoids dividing by it.
			float share = row->type_para4() > 0 ? float(task->FinishNum) / float(row->type_para4()) : 0;
			entries.push_back({task->TaskState == MainTaskInfo::Done ? -1 : 1 - share, entry.id(), task});
		}
	}
	// Being stable, the sort leaves tasks with equal progress in the order of the table.
	std::ranges::stable_sort(entries, {}, &Entry::order);
	Empty("List");
	for (const Entry &entry : entries) AddTask(entry.id, *entry.task);
	SetText("None", !entries.empty() ? "" : later.empty() ? Word(AllHandedIn) : later);
}

void FestivalTaskPage::AddTask(int id, const MainTaskInfo &task) {
	auto &row = *CSV::holiday_task_list_def::Get(id);
	bool isDone = task.TaskState == MainTaskInfo::Done;
	NodeRef entry = AddEntry("List", id);
	Put(entry, "Name", DescFormat::GetDesc(task.Row()->task_name()) + TaskBookPage::ProgressText(task));
	Put(entry, "Desc", DescFormat::GetDesc(task.Row()->task_desc()));
	for (int i = 0; i < 2; i++) {
		NodeRef slot = entry->At("Items")->At(AsText(i + 1));
		// An entry has two item slots. One without an item is hidden, and the check below then
		// keeps its index from reading past the lists.
		slot->Show(i < row.holiday_items_type().size());
		if (slot->Shown())
			PutItem(slot, row.holiday_items_type()[i], row.holiday_items_id()[i], row.holiday_items_num()[i]);
	}
	Put(entry, "True/Text", Word(isDone ? Words::Claim : Words::UnderWay));
	entry->At("True/RedPoint")->Show(isDone);
	entry->Find<Button>("True")->click.Set([this, id] { OnClickTask(id); });
}

void FestivalTaskPage::OnClickTask(int id) {
	auto task = FestivalTasks::Find(id);
	if (!task) return;
	// Claim refuses a task that is not done, and the tap then shows the task's tip, if it has one.
	if (FestivalTasks::Claim(id)) {
		if (*FestivalPanel::Me) FestivalPanel::Me->ResetUI();
	} else if (task->Row()) {
		std::string tip = DescFormat::GetDesc(task->Row()->task_tips());
		if (!tip.empty()) Toast(tip);
	}
}

// Boxes

void FestivalTaskPage::InitTaskProgress(const FestivalTasks &tasks) {
	Find<Image>("Bar/Image")->fill.amount = tasks.Fill();
	float width = At("Bar")->Size().x;
	for (int box = 0; box < Boxes; box++) {
		NodeRef place = At("Bar/Boxes")->At(AsText(box + 1));
		// The panel has a fixed number of boxes; those beyond the book's stages are hidden and
		// skipped.
		place->Show(box < tasks.Row()->task_reward_stage().size());
		if (!place->Shown()) continue;
		// PlaceOf gives a share of the bar, so 0.45 on a bar 400 wide puts the box at 180.
		place->SetLocalPos({tasks.PlaceOf(box) * width, 0});
		// A reached box is lit whether or not it was opened. CanOpen is false for an opened one,
		// so the finish mark and the red point exclude each other.
		bool isReached = tasks.IsOpened(box) || tasks.CanOpen(box);
		place->Find<Image>("Image")->sprite =
		    LoadSprite::GetFestivalRes(isReached ? "SliderIcon_Light" : "SliderIcon_UnLight");
		place->At("Finish")->Show(tasks.IsOpened(box));
		place->At("RedPoint")->Show(tasks.CanOpen(box));
		place->Find<Text>("Text")->text = AsText(tasks.Stage(box));
		place->Find<Button>("Image")->click.Set([this, box] { OnClickBox(box); });
	}
}

void FestivalTaskPage::OnClickBox(int box) {
	enum { Collected = 2480 };
	FestivalTasks tasks(book);
	if (tasks.OpenBox(box)) {
		if (*FestivalPanel::Me) FestivalPanel::Me->ResetUI();
	} else if (!tasks.IsOpened(box)) {
		std::string item = PropModule::GetPropName(tasks.Row()->task_item_type(), tasks.Row()->task_item_id());
		FestivalPanel::ShowRewards(tasks.Row()->task_reward_id()[box],
		                           Format(Word(Collected), item) + AsText(tasks.Stage(box)));
	}
}
