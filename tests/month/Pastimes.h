#pragma once

#include <functional>
#include <string>
#include <vector>

class Player;

/// Something that a player can do on an evening after the story.
struct Pastime {
	std::string name;
	/// There is something for him to do there now, and nothing to pay for it.
	std::function<bool()> isOffered;
	/// A step of it, from any map. True when a round is over.
	std::function<bool(Player &)> play;
	/// What a first evening with it should bring.
	std::function<bool()> isGoalReached;
	/// What begins at its hour comes before everything else.
	std::function<bool()> isUrgent = [] { return false; };
};

/// In the order in which he tries them.
const std::vector<Pastime> &AllPastimes();
