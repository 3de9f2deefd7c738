/*
 * Copies the player's own standing on the islands out of a service answer and hands the score and
 * coins on to the ranking lists. Init checks the numbers it cannot do without before it writes, so
 * a rejected answer leaves the old state whole. The remaining members are optional, and an absent
 * one keeps its old value.
 */
#include "game/modes/islands/UserIslandInfo.h"

#include "engine/base/Texts.h"
#include "game/modes/islands/Island.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/requests/Payload.h"

#include <algorithm>

namespace IslandsPlunder {

using NetServices::Payload;

static void TakeNumbers(const Json &from, std::vector<int> &to) {
	// Null leaves the old numbers in place, whereas an empty list clears them.
	if (from.IsNull()) return;
	to.clear();
	for (const Json &number : Payload::ListIn(from)) to.push_back(number.Int());
}

bool UserIslandInfo::Init(const Json &json) {
	for (const char *member : {"updateTime", "dayResidueTimes", "dayAddTimes", "payOccupyTimes", "score", "week"})
		if (!ReadInt64(json[member].AsText())) return false;
	updateTime = int64_t(CalendarTime(json["updateTime"]));
	dayResidueTimes = json["dayResidueTimes"].Int();
	dayAddTimes = json["dayAddTimes"].Int();
	payOccupyTimes = json["payOccupyTimes"].Int();
	score = json["score"].Int();
	LoadRankInfo &ranking = Ranking::Of(RankLists::Islands);
	// A mark set earlier stays set, and a lower score sets it just as a higher one does.
	ranking.hasGrown |= ranking.FightGrades != score;
	week = json["week"].Int();
	if (json.Has("income")) income = Payload::ListIn(json["income"]);
	if (json.Has("record")) record = Payload::ListIn(json["record"]);
	TakeNumbers(json["occupyed"], occupyed);
	TakeNumbers(json["candidate"], candidate);
	occupyLimit = json["occupyLimit"].Int(occupyLimit);
	if (!json.Has("NauticalCoin")) return true;
	nauticalCoin = json["NauticalCoin"].Int();
	RankLists::TakeCoins(RankLists::Islands, nauticalCoin);
	return true;
}

bool UserIslandInfo::WaitsFor(int islandID) const { return std::ranges::count(candidate, islandID) > 0; }

} // namespace IslandsPlunder
