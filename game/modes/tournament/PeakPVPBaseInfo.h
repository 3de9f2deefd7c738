#pragma once

#include "engine/base/Json.h"

#include <string>
#include <vector>

namespace PeakPVP {

/// The cup of this week, as the service tells of it.
class PeakPVPBaseInfo {
public:
	enum State { BeforeEntry, Entry, Closed, Preparation, Battles, Between, Over };
	struct PreviousMatch {
		int stage = 0, matchID = 0, state = 0;
	};
	struct HistoryRankData {
		int matchID = 0, stage = 0, rank = 0;
	};

	int state = BeforeEntry;
	int stage = 1; ///< the number of the cup
	int version = -1;
	int matchStage = 0, targetMatchStage = 0; ///< the round, from 0 to 8
	int enrollUserCount = 0;
	int stageBattleCount = 1, stageNeedBattleCount = 1;
	std::string minClientVersion;
	std::vector<int> allowedUsedPets;
	std::vector<PreviousMatch> previousStage; ///< the newest first
	Json rankInfo;
	std::vector<HistoryRankData> historyRankList; ///< of the player
	Json rewards;
	int preparationCountDownSeconds = 0, startCountDownSeconds = 0, intoBattleCountDown = 0;
	int lastBattleMatchStage = -1; ///< whose name was shown last

	/// Takes over "peakPVPInfo" whole, and the player's ranks into his save; nothing of one that lacks a member.
	void Init(const Json &json);
	/// How many species of his companions may play.
	int GetAllowedUsedPetCount() const;
	/// Empty for a round that has none.
	static std::string GetStageName(int stage);
	static std::string GetStageString(int stage);
};

/// The player in this week's cup.
struct PeakPVPUser {
	int matchID = -1, matchScore = 0;
	int rank = -1; ///< below 1 for none
	int eliminate = 0;
	int highestRank = -1; ///< in the arena
	int isParticipate = 0;

	void Init(const Json &json);
};

/// What the calendar says of the cup, by which the game sees that the service's state is due to change.
namespace StageClock {
bool AbleEnroll();
bool IsInPreparationStage(int state);
bool IsInGoingStage(int state);
/// Whether the service will say something new when asked now.
bool IsDue(int state);
/// Whole seconds until the next eight in the evening.
int UntilBattles();
/// Until that hour and minute of today, and so many days on.
int Until(int hour, int minute, int second, int days = 0);
/// In hours and minutes.
std::string Left(int seconds);
} // namespace StageClock

} // namespace PeakPVP
