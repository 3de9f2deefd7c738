#pragma once

#include "game/world/mainscreen/buttons/GuardedButtons.h"

#include <string>

class MainTaskInfo;

/// One line with the story's task and how far the player is, while he is at home. A tap opens the task.
class TaskLine : public GuardedButtons {
public:
	void Created() override;
	void Frame() override;

	/// "2/5" while it runs, and when it is done "5/5"; nothing for a task that has not been accepted.
	static std::string GetTaskProgressString(const MainTaskInfo &task);

private:
	/// Beside the lower row where that leaves room, else above it.
	void Place();
	void OnClickTaskData();
};
