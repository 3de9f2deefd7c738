#pragma once

#include "service/Feature.h"

/// With whom everybody fights at the Summit.
namespace Service::Summit {

bool MayFight(int species);
/// What the player sent last; before that, and for rivals, the usual one without its hero, and the strongest of each
/// species.
Json LineUpOf(State &state, int64_t user);
void KeepLineUp(State &state, int64_t user, const Json &lineUp);
int StrengthOf(State &state, int64_t user);

} // namespace Service::Summit
