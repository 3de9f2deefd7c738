#pragma once

#include "game/items/Items.h"

#include <deque>
#include <functional>
#include <string>

namespace CSV {
class instance_event_def;
class maintask_def;
} // namespace CSV

/// Plays the game by simple rules, and by taps alone: he eats when he is hungry, sleeps when he is hurt, makes the gear
/// that he can, and does what the tasks say. He spends no diamonds and watches no adverts.
///
/// He has no plan. Before each step he looks at the game anew and does the first thing that stands between him and his
/// aim, so nothing that interrupts him leads him astray. To take him further in the story, teach WorkOn another kind of
/// task, and Screens the taps for it.
class Player {
public:
	/// Each throws a std::runtime_error with his last steps when he gets no further.
	void FollowTutorial(int untilStep = 50);
	void FollowStory(int untilTask);
	void ClearScene(int scene);

	int deaths = 0, fights = 0, nights = 0;
	double longestWait = 0; ///< real seconds, for a herd to come back or come out
	bool thinksAloud = false;

private:
	void Pursue(const std::function<bool()> &isReached, const std::function<void()> &step);
	void Note(const std::string &what);

	// Each of these takes one step and gives true, or gives false when there is nothing for it to do.
	bool ClearScreen();
	bool LookAfterHimself();
	bool HandIn();
	bool StockUp();
	bool GoTo(int place);
	bool Obtain(ItemKind item, int count);
	bool Gather(const std::function<bool(ItemKind)> &isWanted, int count);
	bool Make(ItemKind item, int count);
	bool Build(int device);
	bool Wear(int equipment);
	bool GetReadyFor(const CSV::instance_event_def &event);

	void WorkOn(const CSV::maintask_def &task, int missing);
	void WorkOnScene(int scene);
	void Meet(const CSV::instance_event_def &event, int count);
	void Rest();
	void Wait(const std::string &what);

	std::deque<std::string> diary;
	double waited = 0;       ///< since he last met anything
	bool needsSmock = false; ///< he keeps it on then, though he has better clothes
	int depth = 0;           ///< of things that he needs for other things
};
