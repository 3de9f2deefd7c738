#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

using namespace std::chrono;

DateTime DateTime::From(double value) {
	// Within the years 0 to 9999, and 1970 for what is no number.
	int64_t whole = std::isnan(value) ? 0 : int64_t(std::floor(std::clamp(value, -62167219200.0, 253402300799.0)));
	sys_seconds time{seconds(whole)};
	sys_days date = floor<days>(time);
	year_month_day calendar(date);
	hh_mm_ss clock(time - date);
	return {int(calendar.year()),       int(unsigned(calendar.month())), int(unsigned(calendar.day())),
	        int(clock.hours().count()), int(clock.minutes().count()),    int(clock.seconds().count())};
}

int64_t DateTime::Seconds() const {
	// A month's first day, as a day beyond its end (31 April) then counts on into the next month.
	sys_days first = std::chrono::year(year) / std::chrono::month(unsigned(month)) / 1;
	return first.time_since_epoch().count() * int64_t(86400) + (day - 1) * int64_t(86400) + hour * 3600 + minute * 60 +
	       second;
}

std::string DateTime::Text() const {
	char text[40];
	std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", year, month, day, hour, minute, second);
	return text;
}
