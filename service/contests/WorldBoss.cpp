// The world boss: which one it is, and what the fights against it count for.

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/contests/Tries.h"
#include "service/payments/Ledger.h"
#include "service/payments/Receipts.h"
#include "tables/Boss_of_World.h"
#include "tables/Boss_of_World_def.h"

#include <algorithm>

namespace Service {

namespace {

using Matches::WorldBoss;

// The name under which TakeFight keeps a receipt, and by which the undo table finds the way to
// take that fight back.
constexpr const char *OfBoss = "world boss"; ///< its receipt

/// Each week has its boss.
Json TellBoss(Call &call) {
	Tries::Held tries = Tries::Of(call.state, call.user, WorldBoss);
	auto &bosses = CSV::Boss_of_World::ms_table;
	int week = Matches::Running(call.state, WorldBoss).period;
	return Answer(Code::Done)
	    .Set("times", tries.left)
	    .Set("mBoughtTimes", tries.bought)
	    .Set("matchID", week)
	    .Set("bossID", bosses.empty() ? 1 : bosses.begin()[size_t(week) % bosses.size()].id());
}

/// A fight that was on may still end.
bool IsAwake(const State &state) {
	constexpr int64_t Grace = 5 * Minute;
	int64_t time = Matches::SinceMonday(state);
	// Only the end is stretched, and it is exclusive: a report that comes exactly five minutes
	// after BossSleeps is too late.
	return time >= Matches::BossWakes && time < Matches::BossSleeps + Grace;
}

// The row's two lists belong together by index: the place of the boss's coin among the ids is the
// place of its quantity. 0 when the row or the coin is not there.
int CoinsForAFight() {
	auto *row = CSV::Boss_of_World_def::ms_table.Find(1);
	int coin = Matches::Find(WorldBoss).coin;
	for (int i = 0; row && i < row->drop_item_id().size(); i++)
		if (row->drop_item_id()[i] == coin) return row->drop_item_quantity()[i];
	return 0;
}

Json TellOutcome(Call &call) {
	auto standings = Matches::Standings(call.state, call.user, Matches::Running(call.state, WorldBoss));
	return Answer(Code::Done).Set("rank", Matches::PlaceOf(call.user, standings)).Set("rewardCurr", CoinsForAFight());
}

Json TakeFight(Call &call) {
	int score = call.data["score"].Int(-1), period = Matches::Running(call.state, WorldBoss).period;
	// A missing score reads as -1 and is refused like any negative one; 0 counts as a fight.
	if (call.data["type"].Int() != WorldBoss || score < 0 || call.Token().empty()) return Answer(Code::Faulty);
	// Asked before the hours and the tries, so that a report sent twice still gets its outcome
	// after the boss sleeps or the last try is gone, and is not counted again.
	if (Receipts::Earlier(call, OfBoss)) return TellOutcome(call);
	// The hours come first: a report outside them must not use up a try.
	if (!IsAwake(call.state) || !Tries::Take(call.state, call.user, WorldBoss)) return Answer(Code::Soft);
	Matches::Note(call.state, call.user, WorldBoss, score);
	Ledger::Credit(call.state, call.user, Matches::Find(WorldBoss).coin, CoinsForAFight(), OfBoss, call.Token());
	// The period is kept with the score because another one may be running by the time the fight
	// is undone.
	Receipts::Keep(call, OfBoss, Answer(Code::Done), Json::Object().Set("period", period).Set("score", score));
	return TellOutcome(call);
}

/// The coins go with the ledger's lines.
void UndoBossFight(Call &call, const Json &done, Json &) {
	Match match{WorldBoss, done["period"].Int()};
	// Takes off this fight's share and leaves the rest: a score of 500 becomes 300 when a fight of
	// 200 is undone.
	Matches::SetScore(call.state, call.user, match, Matches::Score(call.state, call.user, match) - done["score"].Int());
	Tries::GiveBack(call.state, call.user, WorldBoss);
}

const Added worldBoss({
    .routes = {{"/match/getBossID", TellBoss}, {"/match/reportScore2", TakeFight}},
    .undo = {{OfBoss, UndoBossFight}},
});

} // namespace

} // namespace Service
