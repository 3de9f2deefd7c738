#pragma once

#include "engine/base/Json.h"
#include "game/items/PropInfo.h"

/// What a fight in the arena brings.
namespace ArenaRewards {

/// Gives what a win or a loss always brings, and the bounty that may come of it. Whoever has closed the settlement
/// before the answer came is told of everything at once.
void Grant(const Json &answer, bool isWon);
/// The settlement tells of that bounty, once.
Records<PropInfo> TakeBounty();
/// All that a fight has brought, with the coins of the service's answer; nothing without one.
Records<PropInfo> Of(const Json &answer, bool isWon);

} // namespace ArenaRewards
