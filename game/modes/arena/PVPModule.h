#pragma once

#include "engine/base/Json.h"
#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"

/// Fights against the line-ups that other players have left with the game service.
class PVPModule {
public:
	/// The body of the request that reports a challenge.
	static std::string GetScoreData(NewFightType type, int result, int round) { return NotYet(std::string()); }
	/// Takes rank, score and reward from the answer to that.
	static void AnalysisRankData(NewFightType type, const Json &data) { NotYet(); }
};
