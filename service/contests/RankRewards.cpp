#include "service/contests/RankRewards.h"

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Ledger.h"
#include "tables/Boss_of_World_def.h"
#include "tables/drop_def.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace Service {

namespace {

/// The levels that were paid for, so that a match can end better than it stood when it was claimed: on a wrong date it
/// seems to be over too soon.
constexpr const char *RewardTables = R"(
	CREATE TABLE IF NOT EXISTS paid_levels (
		list INTEGER NOT NULL, period INTEGER NOT NULL, user INTEGER NOT NULL, level INTEGER NOT NULL,
		PRIMARY KEY (list, period, user)))";

constexpr int HeldTypes[] = {Diamonds::ItemType, 505};

/// The last place of each level, the best first; below them the same in percent of all who stand there.
struct Levels {
	std::vector<int> places, percents;
};

const Levels &LevelsOf(int list) {
	static const Levels Usual{{1, 5, 10, 20, 40, 70, 100}, {5, 15, 30, 50, 70, 100}},
	    OfFights{{1, 2, 3, 10, 20, 40, 70, 100}, {15, 30, 50, 70, 100}},
	    OfMuseum{{1, 2, 3, 10, 50, 100, 500}, {10, 50, 100}};
	if (list == Matches::Arena || list == Matches::Tournament) return OfFights;
	return Matches::IsOfMuseum(list) ? OfMuseum : Usual;
}

int LevelAt(int list, int place, size_t count) {
	const auto &[places, percents] = LevelsOf(list);
	auto level = std::ranges::lower_bound(places, place) - places.begin();
	if (level == std::ssize(places))
		level += std::ranges::lower_bound(percents, place * 100.0 / double(count)) - percents.begin();
	return int(level) + 1;
}

/// How much of what the Ledger holds belongs to a level. The game grants it from the same rows.
int HeldFor(int list, int level) {
	auto *boss = CSV::Boss_of_World_def::ms_table.Find(1);
	auto &lists = CSV::rank_list_def::ms_table;
	auto row = std::ranges::find(lists, list, &CSV::rank_list_def::rank_list_id);
	auto at = [level](CSV::Ints levels) { return level <= levels.size() ? levels[level - 1] : 0; };
	if (list == Matches::WorldBoss) return boss ? at(boss->rank_drop_quantity()) : 0;
	auto *drop = row == lists.end() ? nullptr : CSV::drop_def::ms_table.Find(at(row->drop()));
	int sum = 0;
	for (int i = 0; drop && i < drop->item_id().size(); i++)
		if (drop->item_id()[i] == Matches::Find(list).coin && std::ranges::count(HeldTypes, drop->item_type()[i]))
			sum += drop->min_item_num()[i];
	return sum;
}

Json DescribeReward(Call &call, Match match) {
	auto standings = Matches::Standings(call.state, call.user, match);
	int place = Matches::PlaceOf(call.user, standings), level = LevelAt(match.list, place, standings.size());
	return Json::Object()
	    .Set("matchID", match.period)
	    .Set("rank", place)
	    .Set("score", Matches::Score(call.state, call.user, match))
	    .Set("level", level)
	    .Set("currNum", HeldFor(match.list, level));
}

/// What a match still owes him; null for nothing.
Json Owed(Call &call, Match match, const Json &receipt) {
	if (receipt.IsNull()) return DescribeReward(call, match);
	int paid = call.state.store
	               .Value("SELECT level FROM paid_levels WHERE list = ? AND period = ? AND user = ?",
	                      {match.list, match.period, call.user})
	               .Int();
	Json reward = paid > 1 ? DescribeReward(call, match) : Json();
	return reward["level"].Int() < paid ? reward : Json();
}

/// Null when there is none to claim. The same request gets the same again, and is credited once.
Json Claim(Call &call, Match match) {
	State &state = call.state;
	Json score =
	    state.store.Row("SELECT receipt FROM match_scores WHERE list = ? AND period = ? AND user = ? AND score > 0",
	                    {match.list, match.period, call.user});
	bool isOver = match.period < Matches::Running(state, match.list).period;
	if (score.IsNull() || !isOver || call.Token().empty()) return {};
	if (score["receipt"].Text() == call.Token()) return DescribeReward(call, match);
	Json reward = Owed(call, match, score["receipt"]);
	if (reward.IsNull()) return {};
	state.store.Run("UPDATE match_scores SET receipt = ? WHERE list = ? AND period = ? AND user = ?",
	                {call.Token(), match.list, match.period, call.user});
	state.store.Run("INSERT OR REPLACE INTO paid_levels VALUES (?, ?, ?, ?)",
	                {match.list, match.period, call.user, reward["level"]});
	Ledger::Credit(state, call.user, Matches::Find(match.list).coin, reward["currNum"].Int(),
	               Format("list {0}", match.list), call.Token());
	return reward;
}

Json ClaimOne(Call &call) {
	Json reward = Claim(call, {call.body["type"].Int(), call.body["matchID"].Int()});
	if (reward.IsNull()) return Answer(Code::Faulty);
	Json data = Json::Object().Set("num", reward["currNum"]).Set("level", reward["level"]);
	return Answer(Code::Done).Set("num", data["num"]).Set("level", data["level"]).Set("data", data);
}

/// Some screens claim all that they know of at once. They read the lists from texts.
Json ClaimAll(Call &call) {
	Json lists = Json::Array();
	for (const Json &asked : call.body["matchList"].Elements()) {
		int list = asked["matchType"].Int();
		Json rewards = Json::Array();
		for (const Json &period : asked["matchIDList"].Elements())
			if (Json reward = Claim(call, {list, period.Int()}); !reward.IsNull()) rewards.Add(reward);
		if (rewards.Size()) lists.Add(Json::Object().Set("matchType", list).Set("reward", rewards.Write()));
	}
	return Answer(Code::Done).Set("data", Json::Object().Set("rewardList", lists.Write()));
}

void PutRewardsBack(Call &call, const std::string &token, Json &) {
	call.state.store.Run("UPDATE match_scores SET receipt = NULL WHERE user = ? AND receipt = ?", {call.user, token});
}

const Added rewards({
    .tables = RewardTables,
    .routes = {{"/match/getReward", ClaimOne, SignedData}, {"/match/getRewardList", ClaimAll, SignedData}},
    .cancelled = PutRewardsBack,
});

} // namespace

Json RankRewards::Waiting(Call &call, int list, std::optional<int> period) {
	constexpr int CanBeBettered = 8; ///< periods
	int running = Matches::Running(call.state, list).period;
	Json waiting = Json::Array();
	for (const Json &score : call.state.store.Rows("SELECT period, receipt FROM match_scores WHERE user = ? AND list = ? "
	                                               "AND period < ? AND score > 0 AND (receipt IS NULL OR period >= ?) "
	                                               "ORDER BY period",
	                                               {call.user, list, running, running - CanBeBettered})) {
		if (period && *period != score["period"]) continue;
		Json reward = Owed(call, {list, score["period"].Int()}, score["receipt"]);
		if (!reward.IsNull()) waiting.Add(reward);
	}
	return waiting;
}

} // namespace Service
