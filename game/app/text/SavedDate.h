#pragma once

#include <string>
#include <string_view>

/// Days that some records keep as a text such as "2026/3/2".
struct SavedDate {
	static std::string Today();
	/// Its day since 1970; 0 for any other text.
	static int DayOf(std::string_view date, std::string_view separator = "/");
	/// TimeFormat::DaysSince for such a text.
	static int DaysSince(std::string &date);
};
