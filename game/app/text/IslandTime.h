#pragma once

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Countdown.h"

#include <string>
#include <string_view>

/// A wait on the island's clock, as "08h 44min of island time". That clock runs 200 times as fast as the player's and
/// stands still while he is away, so it says whose hours these are.
inline std::string IslandTime(std::string_view duration) {
	constexpr int OnTheIsland = 15500; // a text
	return Format(Word(OnTheIsland), duration);
}
inline std::string IslandTime(int64_t seconds, std::string_view units = "时分") {
	return IslandTime(Duration(seconds, units));
}
