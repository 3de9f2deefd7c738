/*
 * Shows an entry for each side task list that has been opened and is still in the table. Show
 * keeps the callback, fills the list and scrolls to the first task that can be handed in. From
 * then on Frame rebuilds all entries whenever SideTaskDic has changed, and leaves the scrolling
 * alone.
 */
#include "game/tasks/story/SideTaskList.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/ItemList.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/drop_def.h"
#include "tables/sidetask_list.h"

COMPONENT_NAME(SideTaskList)
SCREEN(SideTaskList, .taps = Screen::Guided)

/// What comes after its last task; each task has a reward of its own besides.
static std::string Reward(const CSV::sidetask_list &list) {
	constexpr int InTheEnd = 12220; // a text
	auto *drop = CSV::drop_def::Find(list.drop_id());
	return Word(InTheEnd) + (drop ? Listed(Costs::Of(drop->item_type(), drop->item_id(), drop->max_item_num())) : "");
}

void SideTaskList::Show(std::function<void(MainTaskInfo &)> next) {
	open = std::move(next);
	watch.HasChanged(GameInfoData::Me->SideTaskDic); // from here on
	BringIntoView(Fill());
}

/// What a task waits for may come while he reads.
void SideTaskList::Frame() {
	// Before Show has been called, open is empty and nothing is filled.
	if (open && watch.HasChanged(GameInfoData::Me->SideTaskDic)) Fill();
}

NodeRef SideTaskList::Fill() {
	NodeRef content = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	constexpr int RewardWaits = 1387; // a text
	int index = 0;
	NodeRef firstDone;
	for (auto &[id, task] : GameInfoData::Me->SideTaskDic) {
		auto *list = CSV::sidetask_list::Find(ToInt(id));
		// Lists left out here take no number: if the second of three is skipped, the others are 1
		// and 2.
		if (task->TipsState < MainTaskInfo::Open || !list) continue;
		bool runs = task->TipsState == MainTaskInfo::Open;
		NodeRef item = PanelUtil::CloneObj(At("Item"), content);
		item->name = id;
		item->Find<Image>("")->sprite = LoadSprite::GetLostLandRes(runs ? "TaskBG_1" : "TaskBG_2");
		item->Find<Text>("Index")->text = AsText(++index);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(list->big_sidetask_name());
		// A list that is past Open is finished as a whole, so the state of its last task no longer
		// matters.
		bool isDone = runs && task->TaskState == MainTaskInfo::Done;
		item->Find<Text>("Reward")->text = isDone ? InRed(Word(RewardWaits)) : Reward(*list);
		if (isDone && !firstDone) firstDone = item;
		item->Find<Text>("Button/Text")->text = Word(Words::Look);
		item->At("Button")->Show(runs);
		item->At("Finish")->Show(!runs);
		item->At("Button/Image")->Show(TaskbarModule::IsNews(*task));
		// The button has its own copy of open but only a weak hold on the task. If the task is
		// gone by the time of the tap, nothing happens.
		item->Find<Button>("Button")->click.Add([open = open, task = task->weak_from_this()] {
			if (auto chosen = task.lock(); chosen) open(*chosen);
		});
	}
	SetText("Null", index ? "" : Word(1839));
	return firstDone;
}
