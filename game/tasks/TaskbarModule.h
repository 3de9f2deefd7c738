#pragma once

/// The game's tasks: events tell it what the player did.
class TaskbarModule {
public:
	/// Whether nothing waits in a group of achievements any more.
	static bool TaskTipsGetRewardProgress(int group) { return true; }

	/// An event of the exploration happened: rows 100 to 120 of the task types.
	static void UpdateTaskbarState_Type100_120(int type) {}
};
