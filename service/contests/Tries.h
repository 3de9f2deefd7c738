#pragma once

#include "service/Feature.h"

/// The fights that a player has in a mode with a rank list: so many new ones each day, but never more than he may hold,
/// and some more for diamonds (`/match/buyTimes`).
namespace Service::Tries {

struct Held {
	int left = 0, most = 0;
	int bought = 0; ///< today
};

Held Of(State &state, int64_t user, int list);
/// False when none is left.
bool Take(State &state, int64_t user, int list);
/// One that was taken for a fight which has not counted.
void GiveBack(State &state, int64_t user, int list);

} // namespace Service::Tries
