#pragma once

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"

#include <functional>

/// What HttpRequest::purpose is for reports that the player can give up.
namespace Purposes {

/// All requests that pay for islands have one purpose, because the next of them that arrives brings what is owed.
constexpr const char *IslandIncome = "island income";

inline std::string IslandFight(int island, int64_t date) { return Format("island fight {0} {1}", island, date); }
inline std::string BossFight(int score) { return Format("world boss {0}", score); }
inline std::string IslandTiles(int island, int time) { return Format("island tiles {0} {1}", island, time); }

/// For HttpRequest::isMoot, where something is bought for a day: confirmed on the next, it would be gone already.
inline std::function<bool()> ForToday() {
	return [today = TimeFormat::GetNowDay()] { return TimeFormat::GetNowDay() != today; };
}

} // namespace Purposes
