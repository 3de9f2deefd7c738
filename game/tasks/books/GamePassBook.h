#pragma once

struct CodexMessage;

/// The game pass: its tasks and what else gives experience raise its level, and each level has rewards, more of them
/// for those who have bought the advanced tiers. Part of TaskbarModule.
class GamePassBook {
public:
	/// Adds the tasks that the book has not got yet.
	static void UpdateCodexTask();
	/// An event reaches the book's tasks while a pass is on.
	static void UpdateCodexTaskState(CodexMessage &book, int type, int para1, int para2, int para3);

	/// Adds experience. It raises the level by one at the most; screens call it with 0 for what is left over.
	static void GetCodexExp(int num);
	static void GetCodexLv(int Num); ///< adds levels

	/// Whether a reward can be taken, and whether a task up to the present level can be handed in.
	static bool IsHaveCodexReward();
	static bool IsHaveCodexTaskFinish();
	/// How many of an item the first advanced tier gives over all levels.
	static int GetGamePassRewardNum(int type, int id);
};
