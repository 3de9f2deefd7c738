#pragma once

#include "game/fight/engine/NewFightType.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/fight/snapshots/FormationSnapshot.h"

#include <functional>

struct ChallengesSystemData;
struct LoadRankInfo;

/// Fights against the line-ups that other players have left with the game service. What every such mode needs, the
/// snapshot of a line-up and its combat power, has files of its own in game/fight/snapshots; here are the arena's
/// rules.
class PVPModule : public FormationSnapshot, public CombatPower {
public:
	/// The arena's record, made at its first use.
	static ChallengesSystemData &Arena();

	/// What is sent, besides the login, to report a challenge, and to ask for another player's line-up.
	static Json GetScoreData(NewFightType type, int result, int round);
	static Json GetOtherUserData(int opponentID);

	/// Takes the opponent and his line-up from the service's answer.
	static void AnalysisSquareData(NewFightType type, NewFightData &fightData, const Json &Data);
	using FormationSnapshot::AnalysisSquareData;
	/// Takes rank, score and coins from the answer to a report.
	static void AnalysisRankData(NewFightType type, const Json &data);

	/// Leaves the line-up with the service. One that did not arrive is sent when the arena is opened next.
	static void Upload(const NewFightData &fightData, std::function<void()> arrived = {});

	/// Once a day, the best of the last period are shown.
	static void ShowHonorRank(const LoadRankInfo &rankinfo);
};
