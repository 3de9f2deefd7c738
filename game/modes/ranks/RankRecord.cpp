/*
 * Keeps its counts in a map of maps with text keys, the kind of list first and then the place.
 */
#include "game/modes/ranks/RankRecord.h"

#include "engine/base/Texts.h"

void RankRecord::ReceivedRank_10(int rankType, int rank) {
	if (rank <= 10) rankDataDic[AsText(rankType)][AsText(rank)]++;
}

int RankRecord::GetRankCount(int rankType, int rank, bool includeHigher) const {
	const Counts *places = rankDataDic.Find(AsText(rankType));
	if (!places) return 0;
	int count = 0;
	// A smaller number is a better place: rank 3 with includeHigher adds up places 1, 2 and 3.
	for (const auto &[place, times] : *places)
		if (int at = ToInt(place); at == rank || (includeHigher && at < rank)) count += times;
	return count;
}
