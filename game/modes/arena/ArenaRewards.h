#pragma once

#include "engine/base/Json.h"
#include "game/items/PropInfo.h"

/// What a fight in the arena brings.
namespace ArenaRewards {

/// Gives what a win or a loss always brings, as soon as the fight is decided.
void Grant(bool isWon);
/// All that a fight has brought, with the coins of the service's answer, if there was one.
Records<PropInfo> Of(const Json &answer, bool isWon);

} // namespace ArenaRewards
