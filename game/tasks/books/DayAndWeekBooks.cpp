/*
 * Runs the daily and the weekly task book: begins them anew when their time is over, adds tasks as
 * they unlock, moves tasks on when something happens, and tells when a box can be opened. Begin
 * pays what the old book owes before it clears and refills it. The points a box needs are not
 * stored but worked out from the tasks in the book, so adding tasks can move the boxes further
 * away.
 */
#include "game/tasks/books/DayAndWeekBooks.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskProgressHintPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/tasks/books/BookRewards.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/world/mainscreen/offers/OfferButtons.h"
#include "tables/maintask_def.h"
#include "tables/refreshtask_def.h"
#include "tables/refreshtask_hard_mark_need_points.h"
#include "tables/refreshtask_list.h"

#include <algorithm>
#include <array>

static constexpr int DayPool = 1, WeekPool = 2;

// The tasks

static void Begin(DayOrWeekTaskMassage &book, int pool) {
	// Must come before the reset, which drops the tasks, the activity and the list of boxes taken
	// that this payment reads.
	BookRewards::PayOwed(book, pool == WeekPool);
	// Only the day is given, so every other field goes back to its default.
	book = {.UpdateDay = TimeFormat::GetNowDay()};
	LoadPanel::ClosePanel("TaskProgressHintPanel"); // what still waits to be told is of the old tasks
	DayAndWeekBooks::AddUnlockedTasks(book, pool);
}

void DayAndWeekBooks::UpdateDayTask() {
	DayOrWeekTaskMassage &book = *GameInfoData::Me->DayTaskMessage;
	// A day of 0 marks a book that was never begun.
	if (book.UpdateDay == 0 || TimeFormat::DaysSince(book.UpdateDay)) Begin(book, DayPool);
}

void DayAndWeekBooks::UpdateWeekTask() {
	DayOrWeekTaskMassage &book = *GameInfoData::Me->WeekTaskMessage;
	if (book.UpdateDay == 0 || ActivitiesModule::IsNewWeek(book.UpdateDay)) Begin(book, WeekPool);
}

void DayAndWeekBooks::AddUnlockedTasks(DayOrWeekTaskMassage &book, int pool) {
	auto *range = CSV::refreshtask_def::Get(pool);
	if (!range || IsHaveBoxReward(book)) return; // more tasks would put a box that waits out of reach again
	auto [first, last] = std::pair(range->start_refreshtask_id(), range->end_refreshtask_id());
	for (auto &row : CSV::refreshtask_list::ms_table.Between(first, last)) {
		std::string id = AsText(row.id());
		// Tasks already in the book are skipped, so this can run again at any time and adds what
		// has unlocked since, without resetting progress.
		if (row.is_show() != 1 || book.ThisTaskDic.Contains(id) || !TaskIsUnLock(row.id())) continue;
		auto task = std::make_shared<MainTaskInfo>();
		task->TaskType = MainTaskInfo::OfBook;
		// Two ids are in play: the dictionary is keyed by the row in refreshtask_list, while
		// TaskID names the row in maintask_def that says what to do.
		task->TaskID = row.maintask_id();
		task->TaskState = MainTaskInfo::Runs;
		book.ThisTaskDic.Add(id, task);
	}
}

bool DayAndWeekBooks::TaskIsUnLock(int TaskID) {
	auto *row = CSV::refreshtask_list::Get(TaskID);
	if (!row) return false;
	bool isAll = row->unlock_type_is_all() == 1;
	for (int i = 0; i < row->unlock_type().size(); i++) {
		bool holds = UnLcokCondition::ConditionIsFinish(row->unlock_type()[i], Truncate(row->unlock_para1()[i]),
		                                                Truncate(row->unlock_para2()[i]),
		                                                Truncate(row->unlock_para3()[i]), OperationPlace::Normal);
		// The first condition that settles the matter ends the loop: one that fails when all are
		// needed, or one that holds when any will do.
		if (holds != isAll) return holds;
	}
	// Nothing settled it. If all were needed, all held, and an empty list counts as unlocked; if
	// one would do, none held, and an empty list stays locked.
	return isAll;
}

static void ShowProgress(const CSV::maintask_def &task, int num, int of, bool isWeekly) {
	if (!OfferButtons::IsTime(1)) return; // nor is there a way to them yet
	if (auto panel = Open<TaskProgressHintPanel>())
		panel->Init(DescFormat::GetWorldStockDesc(2719) + DescFormat::GetDesc(task.task_name()) +
		                Format(" ({0}/{1})", std::min(num, of), of),
		            isWeekly, num >= of);
}

void DayAndWeekBooks::UpdateDWTaskState(DayOrWeekTaskMassage &book, int type, int para1, int para2, int para3,
                                        int DayOrWeek) {
	// DayOrWeek is 0 for the daily book and anything else for the weekly one, unlike the pools,
	// which are 1 and 2. Only tasks that still run are moved on, so a finished one is announced
	// once.
	for (auto &[id, task] : book.ThisTaskDic) {
		auto *row = CSV::maintask_def::Find(task->TaskID);
		if (!row || task->TaskState != MainTaskInfo::Runs) continue;
		// SideTaskType changes the task in place, so the old count must be kept to see whether it
		// grew.
		int before = task->FinishNum;
		TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
		if (task->TaskState == MainTaskInfo::Done) {
			// A goal below 1 means the task has nothing to count, and its completion is told as
			// 1/1.
			bool counts = row->type_para4() >= 1;
			ShowProgress(*row, counts ? task->FinishNum : 1, counts ? row->type_para4() : 1, DayOrWeek != 0);
			TalkingDataMoudle::GameMonitorByKeyValuePair(DayOrWeek == 0 ? "完成每日任务" : "完成每周任务", "任务名",
			                                             DescFormat::GetDesc(row->task_name()));
		} else if (task->FinishNum > before) {
			ShowProgress(*row, task->FinishNum, row->type_para4(), DayOrWeek != 0);
		}
	}
}

// Activity and its boxes

int DayAndWeekBooks::GetTaskAllActivation(const DayOrWeekTaskMassage &book) {
	// Sums the points of the tasks whether done or not: this is the most the book can bring, and
	// the 100 percent from which the boxes are measured.
	int sum = 0;
	for (auto &[id, task] : book.ThisTaskDic)
		if (auto *row = CSV::refreshtask_list::Find(ToInt(id))) sum += row->active_points();
	return sum;
}

// The hardest task sets the mark for the whole book. An empty book gives 0.
int DayAndWeekBooks::GetTaskHardMark(const DayOrWeekTaskMassage &book) {
	int mark = 0;
	for (auto &[id, task] : book.ThisTaskDic)
		if (auto *row = CSV::refreshtask_list::Find(ToInt(id))) mark = std::max(mark, row->hard_mark());
	return mark;
}

// Gives 0 for an unknown mark or a box outside 1 to 5, which callers read as "no such box". The
// range test also guards the array index below.
int DayAndWeekBooks::GetHardMarkPercent(int HardMark, int Gradient) {
	auto *row = CSV::refreshtask_hard_mark_need_points::Find(HardMark);
	if (!row || Gradient < 1 || Gradient > 5) return 0;
	return std::array{row->gradient_1_points_percent(), row->gradient_2_points_percent(),
	                  row->gradient_3_points_percent(), row->gradient_4_points_percent(),
	                  row->gradient_5_points_percent()}[Gradient - 1];
}

int DayAndWeekBooks::GetBoxPoints(const DayOrWeekTaskMassage &book, int Gradient) {
	float part = float(GetHardMarkPercent(GetTaskHardMark(book), Gradient)) / 100;
	// Rounds down to whole tens: 30 percent of 85 points is 25.5, cut to 25 and then to 20.
	return Truncate(part * float(GetTaskAllActivation(book))) / 10 * 10;
}

bool DayAndWeekBooks::IsHaveBoxReward(const DayOrWeekTaskMassage &book) {
	int mark = GetTaskHardMark(book);
	// A mark of 0 is normal for an empty book. With tasks in it, it means the table gave none of
	// them a mark, which is reported.
	if (mark < 1) {
		if (!book.ThisTaskDic.empty()) ReportError("任务难度计算错误");
		return false;
	}
	// The percentage is tested first because a missing box has 0 percent and so needs 0 points,
	// which an Activation of 0 already meets. Without the test it would seem to wait forever.
	for (int box = 1; box <= 5; box++)
		if (GetHardMarkPercent(mark, box) >= 1 && book.Activation >= GetBoxPoints(book, box) &&
		    !Util::ArrayContain(book.GetRewardIDList, box))
			return true;
	return false;
}

// Counts tasks that are done but not handed in; once handed in they no longer ask for attention.
bool DayAndWeekBooks::IsHaveDayOrWeekTaskFinish(const DayOrWeekTaskMassage &book) {
	return std::any_of(book.ThisTaskDic.begin(), book.ThisTaskDic.end(),
	                   [](auto &entry) { return entry.second->TaskState == MainTaskInfo::Done; });
}

bool DayAndWeekBooks::IsShowDayOrWeekRedPoint(const DayOrWeekTaskMassage &book) {
	return IsHaveBoxReward(book) || IsHaveDayOrWeekTaskFinish(book);
}
