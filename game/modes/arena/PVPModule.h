#pragma once

#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/fight/snapshots/FormationSnapshot.h"

/// Fights against the line-ups that other players have left with the game service. What every such mode needs, the
/// snapshot of a line-up and its combat power, has files of its own in game/fight/snapshots; here are the arena's
/// rules.
class PVPModule : public FormationSnapshot, public CombatPower {
public:
	/// The body of the request that reports a challenge.
	static std::string GetScoreData(NewFightType type, int result, int round) { return NotYet(std::string()); }
	/// Takes rank, score and reward from the answer to that.
	static void AnalysisRankData(NewFightType type, const Json &data) { NotYet(); }
};
