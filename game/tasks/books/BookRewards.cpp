/*
 * Works out from the tables what tasks and boxes of a book give, and pays what is still owed when
 * the book ends. PayOwed hands in the finished tasks first, because their points raise the
 * Activation that decides which boxes are open. Task states and GetRewardIDList note what has been
 * given, so that it is not given again.
 */
#include "game/tasks/books/BookRewards.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/GainToast.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/world/mainscreen/offers/OfferButtons.h"
#include "tables/refreshtask_list.h"
#include "tables/refreshtask_points_award_def.h"

// The three lists are read in step, so ids and nums must be as long as types. Entries from which
// no item can be made are skipped.
static void AddRewards(Records<PropInfo> &rewards, CSV::Ints types, CSV::Ints ids, CSV::Ints nums) {
	for (int i = 0; i < types.size(); i++)
		if (auto prop = PropModule::CreatProp(types[i], ids[i], nums[i])) rewards.push_back(std::move(prop));
}

bool BookRewards::IsFestive(const CSV::refreshtask_list &row) {
	// The first test keeps rows without a festival, with id 0, from matching a day for which
	// GetHappenHolidy gives 0.
	return row.holiday_id() > 0 && row.holiday_id() == ActivitiesModule::GetHappenHolidy();
}

Records<PropInfo> BookRewards::Of(const MainTaskInfo &task, const CSV::refreshtask_list &row) {
	auto rewards = task.GetRewards(1);
	if (IsFestive(row)) AddRewards(rewards, row.holiday_items_type(), row.holiday_items_id(), row.holiday_items_num());
	return rewards;
}

Records<PropInfo> BookRewards::OfBox(const DayOrWeekTaskMassage &book, bool isWeekly, int box) {
	int hard = TaskbarModule::GetTaskHardMark(book);
	Records<PropInfo> rewards;
	for (auto &row : CSV::refreshtask_points_award_def::ms_table) {
		// The task type is 1 for the daily book and 2 for the weekly one. The first row that fits
		// wins; if none does, an error is reported and the list is empty.
		if (row.hard_mark() != hard || row.task_type() != (isWeekly ? 2 : 1) || row.gradient() != box) continue;
		AddRewards(rewards, row.items_type(), row.items_id(), row.items_num());
		return rewards;
	}
	ReportError("未匹配到奖励ID");
	return rewards;
}

void BookRewards::PayOwed(DayOrWeekTaskMassage &book, bool isWeekly) {
	enum { FromYesterday = 6821, FromLastWeek };
	// Whoever had no way to the book yet has earned nothing there.
	if (!OfferButtons::IsTime(1) || !TaskbarModule::IsShowDayOrWeekRedPoint(book)) return;
	GainToast::Reason reason(Word(isWeekly ? FromLastWeek : FromYesterday));
	// Asks about the day the book began, not today, so a card that has run out since then still
	// triples the rewards.
	int times = MonthCardManager::RanOn(book.UpdateDay) ? WithMonthCard : 1;
	// Walks over a copy, so the loop holds even if a reward changes the book's dictionary. The
	// copy's entries point to the same tasks, so the new states reach the book.
	for (auto &[id, task] : RecordMap<MainTaskInfo>(book.ThisTaskDic)) {
		auto *row = CSV::refreshtask_list::Find(ToInt(id));
		if (!row || task->TaskState != MainTaskInfo::Done) continue;
		task->TaskState = MainTaskInfo::HandedIn;
		DropModule::AddDropProp(Of(*task, *row), true, times);
		book.Activation += row->active_points();
		TaskbarModule::GetCodexExp(row->active_points());
	}
	// Box by box, a percentage below 1 means that this hardness has no such box. Boxes already
	// taken or still out of reach are passed over too.
	for (int box = 1, hard = TaskbarModule::GetTaskHardMark(book); box <= Boxes; box++) {
		if (TaskbarModule::GetHardMarkPercent(hard, box) < 1 || Util::ArrayContain(book.GetRewardIDList, box) ||
		    book.Activation < TaskbarModule::GetBoxPoints(book, box))
			continue;
		book.GetRewardIDList.push_back(box);
		DropModule::AddDropProp(OfBox(book, isWeekly, box), true, times);
	}
}
