#pragma once

#include "engine/ui/Panel.h"

#include <functional>

class MainTaskInfo;

/// The lists of side tasks that the player has, each with what it brings. Part of the panels that show them.
class SideTaskList : public Panel {
public:
	/// Whoever wants to look at one of them gets its present task.
	void Show(std::function<void(MainTaskInfo &)> open);
};
