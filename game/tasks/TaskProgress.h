#pragma once

class MainTaskInfo;

/// How an event moves one task, whatever book it stands in; TaskConditions.cpp says what each type waits for. A task
/// whose condition is met goes on through UpdateMainTaskState. Part of TaskbarModule.
class TaskProgress {
public:
	/// An event happened; only a running task that waits for this type moves.
	static void SideTaskType(MainTaskInfo &task, int type, int para1, int para2, int para3);
	/// Nothing happened, but what the player has may be enough by now.
	static void SideTaskType_2(MainTaskInfo &task, int type, int para1, int para2, int para3);

	/// 1 asks whether both are equal, 2 whether the first is smaller, 3 whether it is greater.
	static bool CompareData(float num1, float num2, int type);
};
