#pragma once

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"

#include <algorithm>
#include <cmath>

/// Seconds that are left, as "01:05:09". What is over shows as zeros.
inline std::string Countdown(double seconds) { return TimeFormat::GetTimeFormat_2(Truncate(seconds), "时分秒", ":"); }

/// Seconds that are left, for a clock that shows only minutes: one that has begun counts, so it says none only when
/// nothing is left.
inline int64_t WholeMinutes(double seconds) { return int64_t(std::ceil(std::max(seconds, 0.0) / 60)) * 60; }

/// "02d 08h 44min", without the days while there are none.
inline std::string Duration(int64_t seconds, std::string_view units = "日时分") {
	constexpr int64_t Day = 24 * 3600;
	constexpr std::string_view Days = "日";
	if (seconds < Day && units.starts_with(Days)) units.remove_prefix(Days.size());
	return TimeFormat::GetTimeFormat_2(seconds, units, "");
}
