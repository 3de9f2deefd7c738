#pragma once

#include "game/items/PropInfo.h"

class MainTaskInfo;
struct DayOrWeekTaskMassage;
namespace CSV {
class refreshtask_list;
}

/// What the daily and the weekly book give: for each task, and in the boxes that activity opens.
class BookRewards {
public:
	static constexpr int Boxes = 5; ///< the most that a book has; they count from 1
	static constexpr int WithMonthCard = 3;

	/// With what the festival adds that is on.
	static Records<PropInfo> Of(const MainTaskInfo &task, const CSV::refreshtask_list &row);
	static Records<PropInfo> OfBox(const DayOrWeekTaskMassage &book, bool isWeekly, int box);
	/// Whether the row's additional items belong to the festival that is on.
	static bool IsFestive(const CSV::refreshtask_list &row);

	/// When a book's time is over: gives what was earned and not taken, as "Claim" would.
	static void PayOwed(DayOrWeekTaskMassage &book, bool isWeekly);
};
