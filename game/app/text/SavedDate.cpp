/*
 * Turns dates kept as text into day numbers and back.
 */
#include "game/app/text/SavedDate.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"

#include <algorithm>

std::string SavedDate::Today() {
	DateTime today = TimeFormat::GetDateTime();
	return Format("{0}/{1}/{2}", today.year, today.month, today.day);
}

int SavedDate::DayOf(std::string_view date, std::string_view separator) {
	constexpr int64_t DaySeconds = 86400;
	auto parts = Split(date, separator);
	if (parts.size() != 3) return 0;
	// Out-of-range parts are drawn in: "2026/13/40" counts as 31 December 2026.
	return int(DateTime{std::clamp(ToInt(parts[0]), 1970, 9999), std::clamp(ToInt(parts[1]), 1, 12),
	                    std::clamp(ToInt(parts[2]), 1, 31)}
	               .Seconds() /
	           DaySeconds);
}

int SavedDate::DaysSince(std::string &date) {
	int day = DayOf(date), since = TimeFormat::DaysSince(day);
	// Zero also comes from a date in the future, so that one is rewritten as today's.
	if (since == 0) date = Today();
	return since;
}
