#include "game/modes/ranks/LeaderboardMoudle.h"

#include "tables/rank_list_def.h"

void LeaderboardMoudle::RecordsScoreOfRow(int row, int num) {
	if (auto *list = CSV::rank_list_def::Get(row)) RecordsRankScore(list->rank_list_id(), num);
}
