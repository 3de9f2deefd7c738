#pragma once

#include "game/app/NotYet.h"

/// The rules of expeditions.
class OutMapUtil {
public:
	/// How often the player may enter an exploration map on one day.
	static int GetDayMaxIntoTimes(int mapID) { return NotYet(1); }
};
