#pragma once

#include <cstdint>
#include <string>

/// A date and time of day as calendars and clocks show it, without a time zone.
struct DateTime {
	int year = 1970, month = 1, day = 1;
	int hour = 0, minute = 0, second = 0;

	/// From seconds since 1970-01-01 00:00 on the same clock; a fraction is dropped.
	static DateTime From(double seconds);
	int64_t Seconds() const;
	/// "2024-12-31 23:59:59"
	std::string Text() const;
	bool operator==(const DateTime &) const = default;
};
