/*
 * Passes scores on in two ways: the Records methods keep one waiting entry for each list in
 * PlayerData, and the Submit methods send to the game centre at once, on iOS only. SubmitInitScore
 * does both.
 */
#include "game/modes/ranks/LeaderboardMoudle.h"

#include "game/app/text/NumFormat.h"
#include "game/host/Stores.h"
#include "game/modes/ranks/GameCenterManager.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/save/PlayerData.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace {

enum Board { DaysAlive = 1, Hunting, Craft, TotalScore };
constexpr int FirstSum = 201, LastSum = 205; ///< the lists that add up
constexpr int LeastWorthTelling = 10, ScoreRow = 5;

// Numbers below 10 are held back except for the total score: 9 days are not sent, a total of 3 is.
void Submit(Board board, int num) {
	if (Stores::Is({"IOS"}) && (board == TotalScore || num >= LeastWorthTelling))
		GameCenterManager::GetInstance().ReportScore(LeaderboardMoudle::GetRankName(board), num);
}

} // namespace

// The first number for a list is kept as it is. Later ones are added in lists 201 to 205, so 30
// and then 12 give 42; WheelBattle keeps the higher, and other lists take the last.
void LeaderboardMoudle::RecordsRankScore(int rankType, int num) {
	auto &waiting = PlayerData::Me->RankInfoList;
	auto found = std::ranges::find_if(waiting, [=](auto &info) { return info->type == rankType; });
	if (found == waiting.end()) return waiting.push_back(std::make_shared<RankInfo>(RankInfo{rankType, num}));
	int &score = (*found)->score;
	if (rankType >= FirstSum && rankType <= LastSum) num = NumFormat::Sum(score, num);
	score = rankType == RankLists::WheelBattle ? std::max(score, num) : num;
}

void LeaderboardMoudle::RecordsScoreOfRow(int row, int num) {
	if (auto *list = CSV::rank_list_def::Get(row)) RecordsRankScore(list->rank_list_id(), num);
}

// Numbers other than 1 to 3 give "score". LeaderboardPanel passes the numbers of its tabs, so both
// have to agree.
std::string LeaderboardMoudle::GetRankName(int RankType) {
	return RankType == DaysAlive ? "days" : RankType == Hunting ? "hunting" : RankType == Craft ? "craft" : "score";
}

void LeaderboardMoudle::SubmitDaysScore(int days) { Submit(DaysAlive, days); }
void LeaderboardMoudle::SubmitKillAnimalScore(int kills) { Submit(Hunting, kills); }
void LeaderboardMoudle::SubmitMakePropScore(int made) { Submit(Craft, made); }

void LeaderboardMoudle::SubmitInitScore(int num) {
	// Submit tests this as well, but the record below would be kept on other platforms without it.
	if (!Stores::Is({"IOS"})) return;
	Submit(TotalScore, num);
	RecordsScoreOfRow(ScoreRow, num);
}
