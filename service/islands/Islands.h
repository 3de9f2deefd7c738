#pragma once

#include "service/islands/IslandWaters.h"

/// What the game is told of the islands.
namespace Service::Islands {

/// The receipt of whatever counts once there. Each file takes back its own part of it.
constexpr const char *Receipt = "islands";
constexpr const char *AreClosed = "islands closed"; ///< kept while nobody may fight

inline const Json &Config() { return IslandWaters::Rules()["islandConfig"]; }
IslandWaters WatersOf(Call &call);

/// As they show a player in a list: "head".
Json HeadOf(State &state, int64_t user, const Json &crew);
/// "island"
Json Describe(Call &call, IslandWaters &waters, const Island &island, bool withCrew = false);
/// "userIslandInfo"
Json DescribePlayer(Call &call, const IslandWaters &waters);
/// The answer with both.
Json TellBoth(Call &call, IslandWaters &waters, const Island &island, Json answer);

} // namespace Service::Islands
