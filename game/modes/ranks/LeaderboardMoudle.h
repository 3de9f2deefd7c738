#pragma once

#include <string>

/// The scores with which the player stands in the rank lists.
class LeaderboardMoudle {
public:
	/// Keeps a score to be reported, by the game service's number of the list. Some lists add them up, others take the
	/// last.
	static void RecordsRankScore(int rankType, int num);
	/// The same by the row of rank_list_def.
	static void RecordsScoreOfRow(int row, int num);

	// For the game centre of the iPhone build

	static std::string GetRankName(int RankType);
	static void SubmitDaysScore(int days);
	static void SubmitKillAnimalScore(int kills);
	static void SubmitMakePropScore(int made);
	static void SubmitInitScore(int num);
};
