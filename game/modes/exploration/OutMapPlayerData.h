#pragma once

#include "game/units/HeroInfo.h"

/// The player on an exploration map.
struct OutMapPlayerData {
	int MapID = 0;
	std::string BoxPosition = "0_0"; ///< column_row
	int SleepTimes = 0, maxSleepTimes = 0;
	std::string intoTime = "0_0_0_0"; ///< world time of entering: day_hour_minute_second
	int reliveTimes = 0, maxReliveTimes = 1;
	int liveDay = 0, lastSleepDay = 0;
	HeroState heroState;

	bool IsMoving = false, isFighting = false;

	SAVED(MapID, BoxPosition, SleepTimes, maxSleepTimes, intoTime, reliveTimes, maxReliveTimes, liveDay, lastSleepDay,
	      heroState)
};
