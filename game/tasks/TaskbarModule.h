#pragma once

/// The game's tasks: events tell it what the player did.
class TaskbarModule {
public:
	/// Whether nothing waits in a group of achievements any more.
	static bool TaskTipsGetRewardProgress(int group) { return true; }
};
