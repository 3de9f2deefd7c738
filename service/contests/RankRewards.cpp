#include "service/contests/RankRewards.h"

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Ledger.h"
#include "service/payments/Receipts.h"
#include "tables/Boss_of_World_def.h"
#include "tables/drop_def.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace Service {

namespace {

/// The matches that were paid, and the level: a match can end better than it stood when it was claimed, for on a wrong
/// date it seems to be over too soon. Those that an earlier version paid can have the level 0.
constexpr const char *RewardTables = R"(
	CREATE TABLE IF NOT EXISTS paid_matches (
		list INTEGER NOT NULL, period INTEGER NOT NULL, user INTEGER NOT NULL, level INTEGER NOT NULL,
		PRIMARY KEY (list, period, user)))";

constexpr const char *OfRank = "rank reward"; ///< begins its receipts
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

Json PaidLevel(Call &call, Match match) {
	return call.state.store.Value("SELECT level FROM paid_matches WHERE list = ? AND period = ? AND user = ?",
	                              {match.list, match.period, call.user});
}

void SetPaidLevel(Call &call, Match match, const Json &level) {
	if (level.IsNull())
		call.state.store.Run("DELETE FROM paid_matches WHERE list = ? AND period = ? AND user = ?",
		                     {match.list, match.period, call.user});
	else
		call.state.store.Run("INSERT OR REPLACE INTO paid_matches VALUES (?, ?, ?, ?)",
		                     {match.list, match.period, call.user, level});
}

/// What a match still owes him; null for nothing.
Json Owed(Call &call, Match match) {
	Json paid = PaidLevel(call, match);
	if (paid.IsNull()) return DescribeReward(call, match);
	Json reward = paid.Int() > 1 ? DescribeReward(call, match) : Json();
	return reward["level"].Int() < paid.Int() ? reward : Json();
}

/// Null when there is none to claim. The same request gets the same again, and is credited once.
Json Claim(Call &call, Match match) {
	State &state = call.state;
	bool isOver = match.period < Matches::Running(state, match.list).period;
	if (!isOver || Matches::Score(state, call.user, match) < 1 || call.Token().empty()) return {};
	std::string what = Format("{0} {1} {2}", OfRank, match.list, match.period);
	// Of earlier versions' claims only the receipt is known.
	if (auto before = Receipts::Earlier(call, what))
		return before->Has("level") ? *before : DescribeReward(call, match);
	Json reward = Owed(call, match);
	if (reward.IsNull()) return {};
	Json done =
	    Json::Object().Set("list", match.list).Set("period", match.period).Set("before", PaidLevel(call, match));
	SetPaidLevel(call, match, reward["level"]);
	Ledger::Credit(state, call.user, Matches::Find(match.list).coin, reward["currNum"].Int(),
	               Format("list {0}", match.list), call.Token());
	return Receipts::Keep(call, what, reward, done);
}

/// The game may have heard of the new ones from another answer, and must not add them to these.
int CoinsOf(Call &call, int list) { return Ledger::Balance(call.state, call.user, Matches::Find(list).coin); }

Json ClaimOne(Call &call) {
	int list = call.body["type"].Int();
	Json reward = Claim(call, {list, call.body["matchID"].Int()});
	if (reward.IsNull()) return Answer(Code::Faulty);
	Json data =
	    Json::Object().Set("num", reward["currNum"]).Set("level", reward["level"]).Set("currency", CoinsOf(call, list));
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
		if (rewards.Size())
			lists.Add(Json::Object()
			              .Set("matchType", list)
			              .Set("reward", rewards.Write())
			              .Set("currency", CoinsOf(call, list)));
	}
	return Answer(Code::Done).Set("data", Json::Object().Set("rewardList", lists.Write()));
}

void PutRankRewardBack(Call &call, const Json &done, Json &) {
	SetPaidLevel(call, {done["list"].Int(), done["period"].Int()}, done["before"]);
}

const Added rewards({
    .tables = RewardTables,
    .routes = {{"/match/getReward", ClaimOne, SignedData}, {"/match/getRewardList", ClaimAll, SignedData}},
    .undo = {{OfRank, PutRankRewardBack}},
});

} // namespace

Json RankRewards::Waiting(Call &call, int list, std::optional<int> period) {
	constexpr int CanBeBettered = 8; ///< periods
	int running = Matches::Running(call.state, list).period;
	Json waiting = Json::Array();
	for (const Json &score : call.state.store.Rows(
	         "SELECT period FROM match_scores LEFT JOIN paid_matches USING (user, list, period) WHERE user = ? AND "
	         "list = ? AND period < ? AND score > 0 AND (level IS NULL OR period >= ?) ORDER BY period",
	         {call.user, list, running, running - CanBeBettered})) {
		if (period && *period != score["period"]) continue;
		Json reward = Owed(call, {list, score["period"].Int()});
		if (!reward.IsNull()) waiting.Add(reward);
	}
	return waiting;
}

} // namespace Service
