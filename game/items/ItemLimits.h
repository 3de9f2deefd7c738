#pragma once

#include <string>

/// Of what the player can own no more, and what he has no use for.
class ItemLimits {
public:
	static constexpr int MaxFragments = 500; ///< of a kind of helpers' chest

	/// Of looks, flag patterns and helpers a second one is worth nothing.
	static bool IsOwnedForGood(int type, int id);
	/// A draught brings nobody back who has bought the right to get up unharmed: he does so without one.
	static bool IsNeedless(int type, int id);
	static constexpr int NeedsNoDraught = 20700; ///< a text, for him
	/// How many more he can keep.
	static int RoomFor(int type, int id);
	/// How many of an item he can sell before his purse is full.
	static int RoomForGoldOf(int type, int id);
	static constexpr int PurseIsFull = 11120; ///< a text, for who can sell none
	/// Tells that he can keep no more fragments.
	static std::string FullText();
};
