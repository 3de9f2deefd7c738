#pragma once

#include <functional>
#include <vector>

class Strengthening;

/// A piece of equipment in the backpack, or a pet in the pet house, that could be fed to a line before it advances.
struct Fodder {
	int place = 0; ///< in the backpack or the pet house, when it was listed
	int worth = 0; ///< a piece's durability, or how well fed a pet is in percent
	/// Takes it from the player. False when he does not have it any more.
	std::function<bool()> take;

	/// Those that the next advance asks for, the least worth first. Locked pets are never among them.
	static std::vector<Fodder> For(const Strengthening &line);
	/// Takes exactly these, as far as the line still needs any, and counts them for it.
	static void Feed(Strengthening &line, const std::vector<Fodder> &chosen);
};
