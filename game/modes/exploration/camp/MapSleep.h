#pragma once

#include "game/home/buildings/Sleep.h"

#include <cstdint>

namespace NewMap_2 {

/// The hero's sleep on an exploration map: so often a day, and after each he is not tired for as long as he slept. On
/// the autumn map the day of a sleeper begins in the afternoon, and the bed at home counts too.
class MapSleep {
public:
	static constexpr int HourChoices[] = {2, 4, 6, 8};

	/// A new day has brought back all sleeps.
	static void UpdateDay();
	static int TimesLeft();
	static int MostTimes();

	static void Begin(int hours);
	static bool IsAsleep();
	/// The share that has been slept; 1 or more when it is time to wake up.
	static float Progress();
	/// He has slept long enough, which counts.
	static void End();
	/// He is awake, however that came.
	static void Wake();
	/// World seconds until he can sleep again; below 1 he can.
	static int64_t CoolDownLeft();
	/// World seconds until he can and may: whoever has slept as often as he may waits for the next day, too.
	static int64_t NextSleepIn();
};

} // namespace NewMap_2
