#pragma once

#include "game/save/Records.h"

#include <string>

class MainTaskInfo;

/// The tasks of a scene as the strip and the list show them, and what handing one in does.
class SceneTasks {
public:
	/// In their order; null for a scene that has none.
	static Records<MainTaskInfo> *Of(int SceneID);
	/// What can be handed in comes first, then what runs, the furthest first. Tasks without a row are dropped.
	static void SetTaskOrder(Records<MainTaskInfo> &TaskList);
	/// Those that are done or handed in.
	static int CountDone(const Records<MainTaskInfo> &tasks);
	/// Whether one of them can be handed in.
	static bool HasRewards(int SceneID);
	/// Such as "2/5".
	static std::string GetTaskProgressString(const MainTaskInfo &task);
	/// Gives the rewards of one that is done, once.
	static void HandIn(MainTaskInfo &task);
	/// The same for all of a scene.
	static void HandInAll(int SceneID);
};
