#pragma once

#include "game/tasks/MainTaskChain.h"
#include "game/tasks/SideTasks.h"

/// The game's tasks: events tell it what the player did.
class TaskbarModule : public MainTaskChain, public SideTasks {
public:
	/// Whether nothing waits in a group of achievements any more.
	static bool TaskTipsGetRewardProgress(int group) { return true; }

	/// How many of an item a game pass gives in all.
	static int GetGamePassRewardNum(int type, int id) { return 0; }

	/// The player made or exchanged an item, or forged a piece of equipment.
	static void UpdateTaskbarState_Type3(int type, int id, int num) {}
	static void UpdateTaskbarState_Type67(int EquipID) {}

	/// An event of the exploration happened: rows 100 to 120 of the task types.
	static void UpdateTaskbarState_Type100_120(int type) {}
	/// The player was given an item; and something changed that he owns.
	static void UpdateTaskbarState_Type5(int propType, int propID, int propNum) {}
	static void UpdateTaskbarState_Type5_2() {}
	/// Achievements for what he owns, and for what he was ever given, of a type.
	static void UpdateTaskbarState_Type222() {}
	static void UpdateTaskbarState_Type223(int type, int num) {}
	/// He used items.
	static void UpdateTaskbarState_Type62(int type, int id, int num) {}
	static void UpdateTaskbarState_Type205(int type) {}
	/// The world's clock ticks; the world is so many days old; the work desk made something.
	static void UpdateTaskbarState_Type68() {}
	static void UpdateTaskbarState_Type69() {}
	static void UpdateTaskbarState_Type72(int type, int id, int num) {}
	/// Something happened that some achievements count: rows 202 to 236 of the task types.
	static void UpdateTaskbarState_Type202_232(int type) {}

	/// What a main task waits for is done.
	static void UpdateMainTaskState(MainTaskInfo &task) {}
	/// Tells the stories of the side tasks that begin with such an event.
	static void SideTaskTigger(int type, int para1) {}

	/// Whether a task of the daily or weekly book is open, by its row of refreshtask_list.
	static bool TaskIsUnLock(int ID) { return false; }
	/// Begins new books when their time has come.
	static void UpdateDayTask() {}
	static void UpdateWeekTask() {}
	static void UpdateCodexTask() {}
};
