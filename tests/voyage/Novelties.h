#pragma once

#include <string>

/// Measures for how long nothing new opens to the player in his first two hours. New is a scene, a recipe, a feature or
/// a level of the invasion that opens, the first companion, and each step of the two chains, since it shows a place, a
/// puzzle or a boss of its own.
class Novelties {
public:
	/// Called often, with the minutes of play.
	void Look(double minute);
	/// "7.5 min, from minute 40"
	std::string LongestLull() const;

private:
	int open = 0;
	double lastOpened = 0, longest = 0, longestFrom = 0;
};
