#pragma once

class MainTaskInfo;

/// The story is a chain of tasks, of which the player has one at a time. Side tasks go on in the same way, and every
/// exploration map has a chain of its own. Part of TaskbarModule.
class MainTaskChain {
public:
	/// A game is entered: the main task goes on where it was, also when the table has changed.
	static void InitMainTask();

	/// What a running task waits for is done; or the player hands in one that is done.
	static void UpdateMainTaskState(MainTaskInfo &task);
	/// What follows a task that was handed in: the end of its story, a reward, or new features.
	static void ShowOutcome(MainTaskInfo &task);
	/// The same after its story was told: the one that begins it leads to the task itself.
	static void GoOnAfterPlot(MainTaskInfo &task);
	/// A task whose reward was taken gives way to the next one of its chain.
	static void GetNewTask(MainTaskInfo &task);
	static void GetOutMapNewMainTask(int MapID, MainTaskInfo &task); ///< the same in the chain of an exploration map

	/// What a running task waits for may have come about without an event, or before it began.
	static void LookAgain(MainTaskInfo &task);
	/// The same for one that waits for something on a map to be used.
	static void UpdateMainTaskbarState_Type245(MainTaskInfo &task);
};
