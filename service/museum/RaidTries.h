#pragma once

#include "service/Feature.h"

namespace Service {

/// What a day allows only so often.
enum class RaidTry { Attack, Revenge, Steal, Team };

/// How many raids on museums a player has left today, and those that he buys.
namespace RaidTries {

constexpr int NoAttackLeft = 17605, NoRevengeLeft = 17606, NoTeamAttackLeft = 17639; ///< codes of answers

int Left(State &state, int64_t user, RaidTry kind);
void Take(State &state, int64_t user, RaidTry kind);
/// For a request that counts once: notes in its receipt what it has taken.
void Take(Call &call, const std::vector<RaidTry> &kinds, Json &undo);

} // namespace RaidTries

} // namespace Service
