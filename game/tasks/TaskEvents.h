#pragma once

/// What the player did, as features tell it: each kind of event has a number, the same as in the tables' condition
/// types. An event moves his achievements, the main task and the tasks of all books. Part of TaskbarModule.
class TaskEvents {
public:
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

	/// An achievement is reached, by its row; its reward waits from then on.
	static void SetTaskFinshState(int TaskID) {}
	/// The main screen looks again for what can be claimed.
	static void TaskEffect() {}
	/// Whether a milestone of the exploration has been reached: conditions 100 to 124.
	static bool GetExplorationScheduleState(int type) { return false; }
};
