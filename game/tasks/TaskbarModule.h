#pragma once

/// The game's tasks: events tell it what the player did.
class TaskbarModule {
public:
	/// Whether nothing waits in a group of achievements any more.
	static bool TaskTipsGetRewardProgress(int group) { return true; }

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
};
