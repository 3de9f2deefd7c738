#pragma once

#include "game/items/Items.h"
#include "game/items/costs/Costs.h"

#include <deque>
#include <functional>
#include <string>

class MainTaskInfo;
namespace CSV {
class instance_event_def;
class maintask_def;
} // namespace CSV

/// Plays the game by simple rules, and by taps alone: he eats when he is hungry, sleeps when he is hurt, makes the gear
/// that he can, and does what the tasks say. He spends no diamonds and watches no adverts.
///
/// He has no plan. Before each step he looks at the game anew and does the first thing that stands between him and his
/// aim, so nothing that interrupts him leads him astray, not even the end of the program. What he knows how to do is
/// in skills/, one thing to a file.
class Player {
public:
	// His aims. Each throws a std::runtime_error with his last steps when he gets no further.
	void FollowTutorial(int untilStep = 50);
	void FollowStory(int untilTask);
	void ClearScene(int scene);
	/// Takes that step whenever nothing is more pressing.
	void Pursue(const std::function<bool()> &isReached, const std::function<void()> &step);

	// His steps. Each of these takes one and gives true, or gives false when there is nothing for it to do.
	bool GoTo(int place);
	bool Obtain(ItemKind item, int count);
	bool Obtain(const Costs &costs);
	bool Build(int device);
	bool Wear(int equipment);
	bool Recover(); ///< for a hard fight
	void Meet(const CSV::instance_event_def &event, int count);

	void WorkOnStory();
	void WorkOn(const MainTaskInfo &task); ///< of any book
	void Wait(const std::string &what);    ///< in bed, if he is tired: time goes faster there
	void Linger(const std::string &what);  ///< where he stands
	void Note(const std::string &what);

	int deaths = 0, fights = 0, nights = 0, meals = 0, invasions = 0;
	double longestWait = 0, allWaits = 0;                 ///< real seconds in which he had nothing to do
	double leastHealth = 1, leastFood = 1, leastFeed = 1; ///< shares; the last is his companion's food
	bool keepsHisClothes = false;                         ///< though he has better ones
	bool thinksAloud = false;
	std::function<void()> betweenSteps;
	std::function<bool()> isTimeOver; ///< ends a step anywhere

private:
	// What comes before any aim
	bool ClearScreen();
	void FollowStep(int step);
	bool LookAfterHimself();
	bool HandIn();
	bool StockUp();

	bool Gather(const std::function<bool(ItemKind)> &isWanted, int count);
	bool Make(ItemKind item, int count);
	void Use(int type);
	bool GetReadyFor(const CSV::instance_event_def &event);
	void WorkOn(const CSV::maintask_def &task, int missing);
	void WorkOnScene(int scene);
	void Rest(int mostHours = 12);
	void CountWait(const std::string &what, double seconds);

	std::deque<std::string> diary;
	std::string awaited;
	double waited = 0;         ///< for that, since he last met anything
	int guideStep = 0;
	double onStep = 0;         ///< of the tutorial, in seconds
	bool isMakingTool = false; ///< so he looks only for what needs no other tool than he has
	int depth = 0;             ///< of things that he needs for other things
};
