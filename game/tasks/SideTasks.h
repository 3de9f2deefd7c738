#pragma once

class MainTaskInfo;

/// Side tasks come in lists (sidetask_list) that open during play and are worked through task by task. Part of
/// TaskbarModule.
class SideTasks {
public:
	/// Opens the lists whose conditions now hold.
	static void SideTipsTrigger();
	/// Lists that were finished and have grown since go on.
	static void OpenOldSideTask();
	/// Tells the stories of the side tasks that begin with such an event.
	static void SideTaskTigger(int type, int para1) {}
	/// Whether it is the last one of its list.
	static bool SideBigTaskIsFinish(MainTaskInfo &task);
	/// The list that holds a task; 0 for none.
	static int GetSideTaskTips(int TaskID);
	/// Gives up the first list that has come to that task.
	static void DeleteSideTask(int TaskID);
	static int GetSideTaskStartID() { return 10000; } ///< ids above it are those of side tasks
};
