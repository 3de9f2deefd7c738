#pragma once

#include "engine/ui/Panel.h"
#include "game/tasks/books/BookWatch.h"

#include <functional>

/// The lists of side tasks that the player has, each with what it brings. Part of the panels that show them.
class SideTaskList : public Panel {
public:
	/// Whoever wants to look at one of them gets its present task.
	void Show(std::function<void(MainTaskInfo &)> open);
	void Frame() override;

private:
	/// Gives the first that can be handed in.
	NodeRef Fill();

	std::function<void(MainTaskInfo &)> open;
	BookWatch watch;
};
