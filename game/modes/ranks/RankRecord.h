#pragma once

#include "game/save/Records.h"

/// How often the player reached each of the first ten places of each rank list.
class RankRecord {
public:
	OrderedMap<std::string, Counts> rankDataDic; ///< by kind of list, then by place

	SAVED((rankDataDic, Key("rankDataList")))

	/// Counts a place; those beyond the tenth are passed over.
	void ReceivedRank_10(int rankType, int rank);
	/// How often that place was reached, or with `includeHigher` that place or a better one.
	int GetRankCount(int rankType, int rank, bool includeHigher) const;
};

/// The player's own score of one kind.
struct RankInfo {
	int type = 0, score = 0;

	SAVED(type, score)
};
