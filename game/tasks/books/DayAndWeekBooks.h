#pragma once

struct DayOrWeekTaskMassage;

/// The daily and the weekly book. Their tasks give activity, and enough of that opens boxes, of which a book has up to
/// five. Part of TaskbarModule.
class DayAndWeekBooks {
public:
	/// Begin a new book on a new day, and in a new week.
	static void UpdateDayTask();
	static void UpdateWeekTask();
	/// Adds what has been unlocked since a book began: of the daily one (pool 1) or the weekly one (2).
	static void AddUnlockedTasks(DayOrWeekTaskMassage &book, int pool);
	/// Whether a task of these books is unlocked, by its row of refreshtask_list.
	static bool TaskIsUnLock(int TaskID);

	/// An event reaches the book's tasks; DayOrWeek is 0 for the daily one.
	static void UpdateDWTaskState(DayOrWeekTaskMassage &book, int type, int para1, int para2, int para3, int DayOrWeek);

	/// The activity that all tasks of the book give together.
	static int GetTaskAllActivation(const DayOrWeekTaskMassage &book);
	/// The difficulty of its hardest task, on which its boxes depend; 0 for an empty book.
	static int GetTaskHardMark(const DayOrWeekTaskMassage &book);
	/// How much of all activity opens a box (Gradient 1 to 5), in percent; below 1 for no such box.
	static int GetHardMarkPercent(int HardMark, int Gradient);
	/// The same in points.
	static int GetBoxPoints(const DayOrWeekTaskMassage &book, int Gradient);

	static bool IsHaveBoxReward(const DayOrWeekTaskMassage &book);
	static bool IsHaveDayOrWeekTaskFinish(const DayOrWeekTaskMassage &book);
	/// Whether a box can be opened or a task handed in.
	static bool IsShowDayOrWeekRedPoint(const DayOrWeekTaskMassage &book);
};
