#pragma once

#include "service/Feature.h"

/// What the service says about festivals: whether the island assassin's event is on, and the diamonds that a festival's
/// free goods hold.
namespace Service::Festivals {

/// "islandAssassin"
Json Assassin(const State &state);

} // namespace Service::Festivals
