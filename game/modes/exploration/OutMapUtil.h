#pragma once

#include "game/app/NotYet.h"

/// The rules of expeditions.
class OutMapUtil {
public:
	static bool IsHaveMapUnLock() { return NotYet(false); }
	static void IntoMap(int mapID) { NotYet(); }
	/// How often the player may enter an exploration map on one day.
	static int GetDayMaxIntoTimes(int mapID) { return NotYet(1); }
};
