#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <vector>

/// What cups that are over have paid the player. It waits at the game service until it is claimed, and is his with the
/// answer, before anything is shown.
namespace PeakPVP::TournamentRewards {

struct Reward {
	int stage = 0; ///< the number of the cup; below 1 when that is not known
	int rank = 0;
	Records<PropInfo> items;
};

void Claim(const std::vector<int> &matches);

} // namespace PeakPVP::TournamentRewards
