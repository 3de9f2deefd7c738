#pragma once

class MainTaskInfo;

/// How an event moves one task, whatever book it stands in: a rule for each condition type. Part of TaskbarModule.
class TaskProgress {
public:
	/// An event happened; only a running task that waits for this type moves.
	static void SideTaskType(MainTaskInfo &task, int type, int para1, int para2, int para3) {}
	/// Nothing happened, but what the player has may be enough by now.
	static void SideTaskType_2(MainTaskInfo &task, int type, int para1, int para2, int para3) {}
};
