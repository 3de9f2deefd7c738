#pragma once

#include <cstdint>

/// What the law asks of games with accounts: when minors may play.
class ServicesModule {
public:
	/// From 20:00 for an hour, on Fridays, at weekends and on holidays.
	static bool IsCanIntoGame();
	/// Ends the play of minors outside those times.
	static void UpdatePlayTime();
	static bool IsNight();
	/// In minutes.
	static int64_t TodayPlayTime();
};
