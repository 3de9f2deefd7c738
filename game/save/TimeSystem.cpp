#include "game/save/TimeSystem.h"

#include "engine/base/Global.h"
#include "engine/scene/Clock.h"

#include <cmath>
#include <optional>

static constexpr double ZoneAhead = 8 * 3600;

TimeSystem::TimeSystem()
    : RealTime(Clock::Date() + ZoneAhead), IntoGameTime(Clock::Real()), PlayGameTime(0),
      flowRealTime(std::round(Clock::LocalDate())) {}

TimeSystem &TimeSystem::Me() {
	static Global<std::optional<TimeSystem>> me;
	if (!*me) (*me).emplace();
	return **me;
}

void TimeSystem::SetServerTime(double milliseconds) {
	RealTime = flowRealTime = milliseconds / 1000 + ZoneAhead;
	IntoGameTime = Clock::Real();
	IsConfirmed = true;
}
