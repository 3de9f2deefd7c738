#pragma once

#include "service/Feature.h"

/// The line-ups that players have left for others to fight.
namespace Service::LineUps {

/// A player's snapshot; null for one who has left none. Rivals always have theirs.
Json Of(State &state, int64_t user);
void Keep(State &state, int64_t user, const Json &snapshot);
/// The combat power of all who stand in it.
int StrengthOf(const Json &snapshot);

} // namespace Service::LineUps
