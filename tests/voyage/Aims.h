#pragma once

#include <functional>
#include <string>
#include <vector>

class Player;

/// One stage of the player's way.
struct Aim {
	std::string name;
	std::function<bool()> isReached;
	std::function<void(Player &)> step;
	bool canBeEarlier = false; ///< he turns to it when the aim before it has to wait
};

/// From the first task after the tutorial to the last clue, in the order in which he takes them on.
std::vector<Aim> AllAims();
/// The first that is not reached, so a kill may throw him back to one that was; null at the end.
const Aim *PresentAim(const std::vector<Aim> &aims);
