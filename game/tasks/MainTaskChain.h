#pragma once

class MainTaskInfo;

/// The story is a chain of tasks, of which the player has one at a time. Side tasks go on in the same way. Part of
/// TaskbarModule.
class MainTaskChain {
public:
	/// A game is entered: the main task goes on where it was, also when the table has changed.
	static void InitMainTask();
	static void InitSideTask(); ///< the same for side tasks
	/// A task whose reward was taken gives way to the next one of its chain.
	static void GetNewTask(MainTaskInfo &task);
	/// What a running task waits for is done; or the player hands in one that is done.
	static void UpdateMainTaskState(MainTaskInfo &task) {}

private:
	static void Begin(MainTaskInfo &task, int id);
	/// What follows a task that was handed in: the end of its story, a reward, or new features.
	static void ShowOutcome(MainTaskInfo &task);
};
