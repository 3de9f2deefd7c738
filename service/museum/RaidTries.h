#pragma once

#include "service/Feature.h"

namespace Service {

/// What a day allows only so often.
enum class RaidTry { Attack, Revenge, Steal, Team };

/// How many raids on museums a player has left on a day, and those that he buys.
namespace RaidTries {

constexpr int NoAttackLeft = 17605, NoRevengeLeft = 17606, NoTeamAttackLeft = 17639; ///< codes of answers

int Left(State &state, int64_t user, RaidTry kind, int day);
inline int Left(State &state, int64_t user, RaidTry kind) { return Left(state, user, kind, state.Today()); }
void Take(State &state, int64_t user, RaidTry kind, int day);
/// For a request that counts once: notes in its receipt what it has taken.
void Take(Call &call, const std::vector<RaidTry> &kinds, Json &undo);

} // namespace RaidTries

} // namespace Service
