#pragma once

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"

/// Seconds that are left, as "01:05:09". What is over shows as zeros.
inline std::string Countdown(double seconds) { return TimeFormat::GetTimeFormat_2(Truncate(seconds), "时分秒", ":"); }
