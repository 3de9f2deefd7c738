#pragma once

struct CodexMessage;
struct DayOrWeekTaskMassage;
namespace IslandAssassin {
class HolidyTaskBook;
}

/// The books whose tasks come by the calendar: daily, weekly, game pass, festivals, and the tasks of scenes and
/// exploration maps. Part of TaskbarModule.
class TaskBookRules {
public:
	/// Begin new books when their time has come.
	static void UpdateDayTask() {}
	static void UpdateWeekTask() {}
	static void UpdateCodexTask() {}
	/// Whether a task of the daily or weekly book is open, by its row of refreshtask_list.
	static bool TaskIsUnLock(int ID) { return false; }

	/// An event reaches the tasks of a book.
	static void UpdateDWTaskState(DayOrWeekTaskMassage &book, int type, int para1, int para2, int para3,
	                              int DayOrWeek) {}
	static void UpdateCodexTaskState(CodexMessage &book, int type, int para1, int para2, int para3) {}
	static void UpdateFestivalTaskState(int type, int para1, int para2, int para3) {}
	static void UpdateSceneTask(int type, int para1, int para2, int para3) {}
	static void UpdateNewMapTask(int type, int para1, int para2, int para3) {}
	static void UpdateHolidayTaskState(IslandAssassin::HolidyTaskBook &book, int type, int para1, int para2,
	                                   int para3) {}

	/// Whether something of a book can be claimed.
	static bool IsShowDayOrWeekRedPoint(DayOrWeekTaskMassage &book) { return false; }
	static bool IsHaveCodexReward() { return false; }
	static bool IsHaveCodexTaskFinish() { return false; }

	/// How many of an item a game pass gives in all.
	static int GetGamePassRewardNum(int type, int id) { return 0; }
};
