#pragma once

#include "engine/base/Json.h"
#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"

struct HeroInfo;
struct NewFightData;
struct NewFightTypeUnitInfo;
struct Pet;

/// Fights against the line-ups that other players have left with the game service.
class PVPModule {
public:
	/// The body of the request that reports a challenge.
	static std::string GetScoreData(NewFightType type, int result, int round) { return NotYet(std::string()); }
	/// Takes rank, score and reward from the answer to that.
	static void AnalysisRankData(NewFightType type, const Json &data) { NotYet(); }

	/// The combat power of a unit, as it is shown behind its name.
	static std::string GetCombat(const Pet &pet, bool IsAddDailyBuff) { return NotYet(std::string()); }
	static std::string GetCombat(const HeroInfo &hero) { return NotYet(std::string()); }
	static std::string GetCombat(const NewFightData &data, const NewFightTypeUnitInfo &unit) {
		return NotYet(std::string());
	}
	/// The player's side as it is left with the service, and the enemy's side from such a formation.
	static Json GetOpponentList(const NewFightData &data) { return NotYet(Json::Object()); }
	static void AnalysisSquareData(NewFightData &data, const Json &formation) { NotYet(); }
};
