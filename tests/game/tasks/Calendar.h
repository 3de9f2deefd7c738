#pragma once

#include "engine/base/DateTime.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/TimeSystem.h"

/// From now on it is that time on the game's calendar.
inline void SetCalendar(const DateTime &now) {
	double running = TimeFormat::GetNowSecondsTime() - TimeSystem::Me().RealTime;
	TimeSystem::Me().RealTime = double(now.Seconds()) - running;
}
