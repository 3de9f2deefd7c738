#pragma once

#include <functional>
#include <string>
#include <vector>

class Strengthening;

/// A piece of equipment in the backpack, or a pet in the pet house, that could be fed to a line before it advances.
struct Fodder {
	int place = 0;      ///< in the backpack or the pet house, when it was listed
	int worth = 0;      ///< a piece's durability, or how well fed a pet is in percent
	std::string valued; ///< its name and level, where the player has to be asked
	/// Takes it from the player. False when he does not have it any more.
	std::function<bool()> take;

	/// Those that the next advance asks for, the least worth first, and those that he
	/// is asked about last.
	static std::vector<Fodder> For(const Strengthening &line);
	/// Takes exactly these, as far as the line still needs any, and counts them for it.
	static void Feed(Strengthening &line, const std::vector<Fodder> &chosen);
};
