#pragma once

#include "game/items/costs/Costs.h"

/// The items that let time in the Lost Land go by. Each is worth some minutes, by the map.
class SpeedUp {
public:
	static int Kinds();
	static Cost Item(int index);
	/// In seconds.
	static int Worth(int index);
	/// Uses so many: the rounds that they complete are over at once, and the next one is so much older. False, and
	/// nothing changed, when there are fewer.
	static bool Use(int index, int count);
};
