#pragma once

#include "tests/owned/Owned.h"

/// What may become of a player's things when his game is entered.
namespace Entry {

/// Something that has changed by itself, in words.
struct Slip {
	std::string text;
	bool isKnown; ///< to be mended; told, but no failure yet
};

/// Since the save from which the game goes on.
std::vector<Slip> Slips(const Owned &saved, const Owned &now);

} // namespace Entry
