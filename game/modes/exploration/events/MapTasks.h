#pragma once

#include "game/tasks/MainTaskInfo.h"

namespace NewMap_2 {

/// The tasks that people on the exploration map give. They run, and are handed in, only there.
class MapTasks {
public:
	/// One that the player has taken on during this visit; null for any other.
	static std::shared_ptr<MainTaskInfo> Find(int taskID);
	/// The main task of the map on which he is; null without one.
	static std::shared_ptr<MainTaskInfo> MainTask();
	/// One that he could take on.
	static std::shared_ptr<MainTaskInfo> Offered(int taskID);
	static void Accept(const std::shared_ptr<MainTaskInfo> &task);
	/// What it waits for may have come about without an event.
	static void Recheck(MainTaskInfo &task);
	/// Takes what was asked for and closes the task; the caller gives the reward. False when the things are gone again.
	static bool HandIn(MainTaskInfo &task);
};

} // namespace NewMap_2
