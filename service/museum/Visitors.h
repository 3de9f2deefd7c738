#pragma once

#include "service/Feature.h"

/// Rivals who raid the player's museum, once he has posted guards there.
namespace Service::Visitors {

/// Those who have come while nobody looked. Nothing runs by itself, so requests begin with this.
void ComeHere(State &state, int64_t user);

} // namespace Service::Visitors
