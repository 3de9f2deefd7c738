#pragma once

class MainTaskInfo;

/// Side tasks come in lists (sidetask_list) that open during play and are worked through task by task. Part of
/// TaskbarModule.
class SideTasks {
public:
	/// Opens the lists whose conditions now hold.
	static void SideTipsTrigger();
	/// A game is entered: what was interrupted goes on.
	static void InitSideTask();
	/// Lists that were finished and have grown since go on.
	static void OpenOldSideTask();
	/// Tells the story of the first side task that begins there (see MainTaskInfo::PlotTrigger). When it is over, the
	/// screens that follow ask again.
	static void SideTaskTigger(int type, int para1);

	/// Whether a task waits to be accepted or handed in; and whether one of any list does.
	static bool IsNews(const MainTaskInfo &task);
	static bool HasSideNews();
	/// Whether it is the last one of its list.
	static bool SideBigTaskIsFinish(MainTaskInfo &task);
	/// The list that holds a task; 0 for none.
	static int GetSideTaskTips(int TaskID);
	static int GetSideTaskTips(MainTaskInfo &task); ///< also notes it there
	/// Whether its list has come to that task, or beyond.
	static bool SideTaskIsFinish(int TaskID);
	/// Whether the player has that task now.
	static bool SideIsHaveTask(int TaskID);
	/// Gives up the first list that has come to that task.
	static void DeleteSideTask(int TaskID);
	static int GetSideTaskStartID() { return 10000; } ///< ids above it are those of side tasks
};
