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
