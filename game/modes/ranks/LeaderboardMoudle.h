#pragma once

#include "game/app/NotYet.h"

/// The scores with which the player stands in the rank lists.
class LeaderboardMoudle {
public:
	static void SubmitMakePropScore(int made) { NotYet(); }
	/// Keeps a score to be reported, by the game service's number of the list. Some lists add them up, others take the
	/// last.
	static void RecordsRankScore(int rankType, int num) { NotYet(); }
	/// The same by the row of rank_list_def.
	static void RecordsScoreOfRow(int row, int num);
	static void SubmitDaysScore(int days) { NotYet(); }
	static void SubmitKillAnimalScore(int kills) { NotYet(); }
};
