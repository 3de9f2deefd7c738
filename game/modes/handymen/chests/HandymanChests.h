#pragma once

#include "game/items/PropInfo.h"

namespace CSV {
class box_def;
}

/// Chests that are put together from their own fragments. Part of HandyManModule.
class HandymanChests {
public:
	static constexpr int MostAtOnce = 10;

	/// Whether one of that kind, or any with kind 0, is worth opening now.
	static bool GetBoxRedPoint(int BoxType);
	static bool IsWorthOpening(const CSV::box_def &chest);
	/// How many the fragments are enough for, up to ten.
	static int GetShopMaxNum(const CSV::box_def &chest);
	/// Whether a content is a talent of which the player has all that there are.
	static bool IsFullTalent(const CSV::box_def &chest, int content);
	/// False when the player has all that could be in it.
	static bool IsAnythingLeft(const CSV::box_def &chest);
	/// Whether a helper may be in it who is here already.
	static bool CheckIsHaveSameHandyman(const CSV::box_def &chest);

	/// Grants what is inside and takes the fragments, but for a chest that gave nothing. A single one is searched many
	/// times, which the last rare talent can still outlast.
	static Records<PropInfo> OpenOne(const CSV::box_def &chest);
	static Records<PropInfo> OpenMax(const CSV::box_def &chest);
};
