/*
 * Draws the daily or weekly task book as a bar of activation with reward boxes along it and a list
 * of tasks below, and handles the clicks on both. Init chooses the book, and the drawing and click
 * code reads it through Book(), so it has to run first. Rewards go through OfferRewards to
 * RewardoubledPanel. Only when the player has taken them there does the callback mark the box or
 * task in the saved book, after which Refresh redraws the page.
 */
#include "game/tasks/daily/TaskBookPage.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/BookRewards.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/daily/RewardoubledPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/maintask_def.h"
#include "tables/refreshtask_def.h"
#include "tables/refreshtask_list.h"

COMPONENT_NAME(TaskBookPage)

static constexpr int Boxes = BookRewards::Boxes;
static constexpr const char *Tasks = "Content/1/Scroll View/Viewport/Content",
                            *BoxItems = "BoxRewardUI/Scroll View/Viewport/Content";

static std::string BoxPath(int box) { return Format("Content/1/Top/Box/{0}", box); }

void TaskBookPage::Created() {
	// Boxes count from 1, and the same number names the node, finds the points and is stored once
	// the box is opened.
	for (int box = 1; box <= Boxes; box++) OnClick(BoxPath(box) + "/Image", [this, box] { OnClickBox(box); });
	OnClick("BoxRewardUI/Ret", [this] { At("BoxRewardUI")->Show(false); });
}

// This is the saved book itself and no copy, so whatever is written through the reference changes
// the player's data.
DayOrWeekTaskMassage &TaskBookPage::Book() const {
	return isWeekly ? *GameInfoData::Me->WeekTaskMessage : *GameInfoData::Me->DayTaskMessage;
}

void TaskBookPage::Init(bool week) {
	isWeekly = week;
	// Row 2 describes the weekly tasks, row 1 the daily ones. Without a row the hint stays empty.
	auto *pool = CSV::refreshtask_def::Get(isWeekly ? 2 : 1);
	SetText("Content/1/Hint", pool ? DescFormat::GetDesc(pool->refresh_time_str()) : "");
	SetText("Content/1/Title", Word(isWeekly ? 2172 : 2171));
	InitTop();
	InitTaskList();
	Find<Scroll>("Content/1/Scroll View")->SetPosition({0, 1});
}

// Unlike Init, this leaves the scroll position alone, so the list does not jump after a reward. It
// needs the surrounding DayAndWeekTaskPanel to be there.
void TaskBookPage::Refresh() {
	InitTop();
	InitTaskList();
	DayAndWeekTaskPanel::Me->UpdateTags();
}

void TaskBookPage::Frame() {
	// The watch is asked only while the list is shown, so nothing is redrawn behind a hidden page.
	if (At("Content/1")->Shown() && watch.HasChanged(Book().ThisTaskDic)) Refresh();
}

/// What was taken is reported with how it was taken.
static void Report(const char *event, int multiple, const char *plain, const char *advert, const std::string &what) {
	// A factor of 1 is reported as the plain way and 2 as the advert. Anything above is the triple
	// helping of the month card.
	const char *how = multiple < 2 ? plain : multiple == 2 ? advert : "三倍领取";
	TalkingDataMoudle::GameMonitorByKeyValuePair(event, how, what);
}

// If the dialog does not open, nothing is given or marked. `taken` also runs when this page has
// gone in the meantime, so it must not capture the page. Only the redraw depends on it.
void TaskBookPage::OfferRewards(Records<PropInfo> rewards, std::function<void(int multiple)> taken) {
	auto panel = Open<RewardoubledPanel>();
	if (!panel) return;
	panel->Init(isWeekly ? DayAndWeekTaskPanel::Weekly : DayAndWeekTaskPanel::Daily, std::move(rewards), 2,
	            [self = Ref(this), taken = std::move(taken)](int multiple) {
		            taken(multiple);
		            if (self) self->Refresh();
	            });
}

// Boxes

void TaskBookPage::InitTop() {
	const DayOrWeekTaskMassage &book = Book();
	int hard = TaskbarModule::GetTaskHardMark(book), total = TaskbarModule::GetTaskAllActivation(book), count = 0;
	// A book without tasks may lack a difficulty. With tasks it is reported, and drawing goes on.
	if (hard < 1 && !book.ThisTaskDic.empty()) ReportError("任务难度计算错误");
	// ShowBox needs the number of boxes for the spacing, so they are counted before the first one
	// is placed.
	for (int box = 1; box <= Boxes; box++) count += TaskbarModule::GetHardMarkPercent(hard, box) > 0;
	for (int box = 1; box <= Boxes; box++) {
		bool isThere = TaskbarModule::GetHardMarkPercent(hard, box) > 0;
		At(BoxPath(box))->Show(isThere);
		if (isThere) ShowBox(box, count);
	}
	// A total of 0 would divide by zero and gives an empty bar instead. 30 of 120 points fill a
	// quarter of it.
	Find<Image>("Content/1/Top/Slider/Image")->fill.amount = total > 0 ? float(book.Activation) / float(total) : 0;
	SetText("Content/1/Top/Slider/Text", Format("{0}/{1}", book.Activation, total));
}

/// The boxes stand at equal distances along the bar, the last one at its end.
void TaskBookPage::ShowBox(int box, int count) {
	constexpr int Length = 750;
	const DayOrWeekTaskMassage &book = Book();
	int points = TaskbarModule::GetBoxPoints(book, box);
	bool isReached = book.Activation >= points, isOpened = Util::ArrayContain(book.GetRewardIDList, box);
	NodeRef place = At(BoxPath(box));
	// The division drops the remainder: four boxes stand 187 apart, at 187, 374 and 561. The last
	// would land at 748, so it is put at 750 outright.
	place->SetLocalPos({float(box == count ? Length : Length / count * box), 0});
	place->At("Finish")->Show(isOpened);
	// Before the first tap on a box it is pointed out that one can look into them.
	bool isHint = box == 1 && !DayAndWeekTaskPanel::IsNoted("ClickBox");
	place->At("RedPoint")->Show((isReached && !isOpened) || isHint);
	place->Find<Text>("Text")->text = isOpened ? Word(1678) : AsText(points) + Word(2174);
}

void TaskBookPage::OnClickBox(int box) {
	DayOrWeekTaskMassage &book = Book();
	DayAndWeekTaskPanel::Note("ClickBox");
	// Redrawn at once so that the hint on the first box disappears with the first tap, whatever
	// the tap leads to.
	InitTop();
	if (Util::ArrayContain(book.GetRewardIDList, box)) return;
	if (book.Activation < TaskbarModule::GetBoxPoints(book, box)) return ShowBoxReward(box);
	// The box is marked only in the callback, so backing out of the dialog leaves it to be taken
	// later. The callback may outlive the page, which is why it copies isWeekly and holds the
	// saved book.
	OfferRewards(
	    BookRewards::OfBox(book, isWeekly, box), [&book, box, day = book.UpdateDay, isWeekly = isWeekly](int multiple) {
		    if (book.UpdateDay == day) book.GetRewardIDList.push_back(box); // else a new book has begun meanwhile
		    Report(isWeekly ? "每周任务宝箱广告" : "每日任务宝箱广告", multiple, "没看广告ID", "看广告ID", AsText(box));
	    });
}

static void ShowItem(const NodeRef &place, const PropInfo &prop) {
	place->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID, -1);
	place->Find<Text>("Num")->text = AsText(prop.Num);
	// The fields are copied because `prop` is a reference, and the list it comes from may be gone
	// by the time of the click.
	place->Find<Button>("")->click.Set(
	    [type = prop.Type, id = prop.ID, num = prop.Num] { PropInfoPanel::Show(type, id, num); });
}

/// What is in a box that is still closed.
void TaskBookPage::ShowBoxReward(int box) {
	auto rewards = BookRewards::OfBox(Book(), isWeekly, box);
	// A box without rewards keeps the overlay hidden, even though its texts are still set below.
	At("BoxRewardUI")->Show(!rewards.empty());
	SetText("BoxRewardUI/Title", Word(Words::RewardsInside));
	SetText("BoxRewardUI/T1/Text", Word(2201) + AsText(TaskbarModule::GetBoxPoints(Book(), box)));
	DeleteNoUsePanel::DeleteChild(At(BoxItems), "");
	for (auto &prop : rewards) ShowItem(PanelUtil::CloneObj(At("BoxRewardUI/Item"), At(BoxItems)), *prop);
}

// Tasks

std::string TaskBookPage::ProgressText(const MainTaskInfo &task) {
	// A task without a row gets type 0 and goal 0, and is therefore shown as not counted.
	auto *row = CSV::maintask_def::Find(task.TaskID);
	int type = row ? row->task_type() : 0, goal = row ? row->type_para4() : 0;
	// Types 65, 68 and 69 show 0/1 or 1/1 whatever their goal, just like tasks whose goal is 0.
	bool isCounted = goal != 0 && type != 65 && type != 68 && type != 69;
	bool isDone = task.TaskState >= MainTaskInfo::Done;
	if (!isCounted) return Punctuation::Bracketed(isDone ? "1/1" : "0/1");
	// A finished task shows its goal and not the count, which may have run past it: 7 of 5 reads
	// 5/5. Tasks already handed in count as finished too.
	return Punctuation::Bracketed(Format("{0}/{1}", isDone ? goal : task.FinishNum, goal));
}

/// What can be handed in first, then what runs, and what is done last.
void TaskBookPage::InitTaskList() {
	LoadPanel::ClosePanel("TaskProgressHintPanel"); // whoever reads the list needs no notes about it afterwards
	DeleteNoUsePanel::DeleteChild(At(Tasks), "");
	// One pass for each state does the sorting, and within a state the order of the book remains.
	// A task without a row in refreshtask_list is left out.
	for (int state : {MainTaskInfo::Done, MainTaskInfo::Runs, MainTaskInfo::HandedIn})
		for (auto &[key, task] : Book().ThisTaskDic)
			if (auto *row = CSV::refreshtask_list::Find(ToInt(key)); row && task->TaskState == state)
				CloneItem(key, *task, *row);
}

void TaskBookPage::CloneItem(const std::string &key, const MainTaskInfo &task, const CSV::refreshtask_list &row) {
	NodeRef item = PanelUtil::CloneObj(At("Content/1/Item"), At(Tasks));
	item->name = key;
	if (auto *text = CSV::maintask_def::Get(task.TaskID)) {
		item->Find<Text>("Title")->text = DescFormat::GetDesc(text->task_name()) + ProgressText(task);
		item->Find<Text>("Desc")->text = DescFormat::GetDesc(text->task_desc());
	}
	std::string gain = Word(14820) + "+" + AsText(row.active_points());
	// Adds a line for each holiday item while the task is festive. The three lists are read with
	// the same index, so they must be equally long.
	for (int i = 0; BookRewards::IsFestive(row) && i < row.holiday_items_type().size(); i++)
		gain += "\n" + PropModule::GetPropName(row.holiday_items_type()[i], row.holiday_items_id()[i]) + "+" +
		        AsText(row.holiday_items_num()[i]);
	item->Find<Text>("Activation")->text = gain;

	auto rewards = task.GetRewards(1);
	// A single reward goes into the second place and the first stays hidden. Two fill both in
	// order, and further ones are not shown.
	item->At("Reward/1")->Show(rewards.size() > 1);
	item->At("Reward/2")->Show(!rewards.empty());
	if (rewards.size() > 1) ShowItem(item->At("Reward/1"), *rewards[0]);
	// The comparison serves as the index: 1 when there are several rewards, 0 when there is just
	// one.
	if (!rewards.empty()) ShowItem(item->At("Reward/2"), *rewards[rewards.size() > 1]);

	bool isDone = task.TaskState == MainTaskInfo::Done, isHandedIn = task.TaskState == MainTaskInfo::HandedIn;
	// A running task keeps its button too, since a click on it opens the tips.
	item->At("TrueBtn")->Show(!isHandedIn);
	item->At("TrueBtn/RedPoint")->Show(isDone);
	item->Find<Text>("TrueBtn/Text")->text = Word(isDone ? 1526 : Words::UnderWay);
	item->Find<Button>("TrueBtn")->click.Add([this, key] { OnClickTask(key); });
	item->At("Finish")->Show(isHandedIn);
}

void TaskBookPage::OnClickTask(const std::string &key) {
	DayOrWeekTaskMassage &book = Book();
	// The button knows only the key, so the task is looked up anew. By the time of the click the
	// book may no longer hold it.
	auto *found = book.ThisTaskDic.Find(key);
	auto *row = CSV::refreshtask_list::Find(ToInt(key));
	if (!found || !row) return;
	// The callback takes this handle along, so it still reaches the record if the book has dropped
	// it by then.
	auto task = *found;
	auto *text = CSV::maintask_def::Find(task->TaskID);
	if (task->TaskState == MainTaskInfo::Runs) {
		DayAndWeekTaskPanel::Note("ClickTaskBtn");
		if (auto hint = text ? Open<ShowHintInfoPanel>() : nullptr)
			hint->Init(Word(Words::Note), DescFormat::GetDesc(text->task_tips()));
		return;
	}
	OfferRewards(BookRewards::Of(*task, *row),
	             [&book, task, row, text, day = book.UpdateDay, isWeekly = isWeekly](int multiple) {
		             task->TaskState = MainTaskInfo::HandedIn;
		             // Points belong to the book the task came from. If a new one has begun while
		             // the dialog stood open, it must not start with them.
		             if (book.UpdateDay == day) book.Activation += row->active_points();
		             // The same points also feed the game pass, whatever day it has become.
		             TaskbarModule::GetCodexExp(row->active_points());
		             Report(isWeekly ? "每周任务广告" : "每日任务广告", multiple, "没看广告任务名", "看广告任务名",
		                    text ? DescFormat::GetDesc(text->task_name()) : "");
	             });
}
