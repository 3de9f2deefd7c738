#pragma once

#include "game/units/TalismanSystem.h"

namespace CSV {
class talisman_def;
}

/// The talismans that the player owns, and the two that the hero wears. TalismanModule knows what they do in fights.
class Talismans {
public:
	static constexpr int Slots = 2; ///< numbered from 1
	using Talisman = std::shared_ptr<TalismanInfo>;

	static Talisman Owned(int id);
	static Talisman In(int slot);
	static bool IsWorn(int id) { return Owned(id) && Owned(id)->slotIndex; }
	static std::vector<int> Unworn();
	/// What was worn there goes off.
	static void PutOn(int id, int slot);
	static void TakeOff(int slot);

	/// So many shards make it, or advance it by a level; 0 at the highest.
	static int NextNeed(const CSV::talisman_def &row);
	/// Does so. False, and takes nothing, when there are too few.
	static bool Advance(const CSV::talisman_def &row);
};
