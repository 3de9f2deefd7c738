#pragma once

#include "service/contests/Matches.h"

/// A match that is over, and in which the player has a score, is a reward until he claims it. Its level follows from
/// his place among all who stand there.
namespace Service::RankRewards {

/// Those of a list, or of one of its matches, as the game wants to be told of them.
Json Waiting(Call &call, int list, std::optional<int> period = {});

} // namespace Service::RankRewards
