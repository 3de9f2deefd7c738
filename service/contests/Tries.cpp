/*
 * Counts the fights a player has left in the arena and against the world boss, and sells more of
 * them. A player has one row for a list, with the day on which it was last written. Nothing runs
 * at midnight: Tries::Of works out from the days gone by what is left now. The other functions
 * that need the present count read it through Of and write it with KeepTries, which dates the row
 * today, so the same days are not filled up twice.
 */
#include "service/contests/Tries.h"

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "tables/Boss_of_World_def.h"
#include "tables/pvp_arena_def.h"

#include <algorithm>

namespace Service {

using Tries::Held;

namespace {

constexpr const char *TryTables = R"(
	CREATE TABLE IF NOT EXISTS tries (
		user INTEGER NOT NULL, list INTEGER NOT NULL, day INTEGER NOT NULL, left INTEGER NOT NULL,
		bought INTEGER NOT NULL, PRIMARY KEY (user, list)))";

constexpr const char *Try = "try"; ///< its receipt

// What a new day adds, and up to how many it fills up. A `most` of 0 marks a list without tries.
struct Rules {
	int daily = 0, most = 0;
};

Rules RulesOf(int list) {
	constexpr int InTheArena = 5;
	auto *boss = CSV::Boss_of_World_def::ms_table.Find(1);
	if (list == Matches::Arena) return {InTheArena, InTheArena};
	if (list != Matches::WorldBoss || !boss) return {};
	int daily = boss->battle_times_get();
	// A boss without a daily number is filled up to its limit each day.
	return {daily > 0 ? daily : boss->battle_time_limit(), boss->battle_time_limit()};
}

/// Diamonds for the next one; the boss takes materials, which are the game's, and diamonds only after some.
std::optional<int> PriceOf(int list, const Held &held) {
	auto *boss = CSV::Boss_of_World_def::ms_table.Find(1);
	auto *arena = CSV::pvp_arena_def::ms_table.Find(1);
	if (list == Matches::Arena && arena) return arena->diamond_cost();
	// With `diamond_cost_times` 2, the first two of the day cost 0 diamonds and the third has a
	// price.
	if (list == Matches::WorldBoss && boss) return held.bought >= boss->diamond_cost_times() ? boss->diamond_cost() : 0;
	return {};
}

void KeepTries(State &state, int64_t user, int list, const Held &held) {
	state.store.Run("INSERT OR REPLACE INTO tries VALUES (?, ?, ?, ?, ?)",
	                {user, list, state.Today(), held.left, held.bought});
}

Json Buy(Call &call) {
	int list = call.body["type"].Int();
	Held held = Tries::Of(call.state, call.user, list);
	std::optional<int> price = PriceOf(list, held);
	std::string what = Format("{0} {1}", Try, list);
	// Asked before the checks: a repeated request would otherwise meet the count and the price
	// that its first run has changed.
	if (auto before = Receipts::Earlier(call, what)) return *before;
	// The game has to name the price it showed; if it differs from the present one, or is missing,
	// nothing is sold. Nor is anything sold to a player who already holds the most.
	if (!price || call.body["diaNum"].Int(-1) != *price || held.left >= held.most) return Answer(Code::Faulty);
	if (!Diamonds::Spend(call.state, call.user, *price, what, call.Token())) return Diamonds::Refuse(call);
	held.left++;
	held.bought++;
	KeepTries(call.state, call.user, list, held);
	return Receipts::Keep(call, what, Answer(Code::Done),
	                      Json::Object().Set("list", list).Set("day", call.state.Today()));
}

/// The diamonds come back by the ledger. What a later day has filled up anew stays as it is.
void UndoBoughtTry(Call &call, const Json &done, Json &) {
	// Only a row still dated on the day of the purchase loses the try, and neither number falls
	// below 0.
	call.state.store.Run("UPDATE tries SET left = max(left - 1, 0), bought = max(bought - 1, 0) "
	                     "WHERE user = ? AND list = ? AND day = ?",
	                     {call.user, done["list"].Int(), done["day"].Int(call.state.Today())});
}

/// "tries 102 0"
Problem SetTries(State &state, Words words) {
	int list = ToInt(words.Next());
	auto wanted = ReadInt(words.Next());
	int64_t user = Players::Last(state);
	if (!RulesOf(list).most || !wanted || *wanted < 0) return "tries LIST COUNT";
	if (!user) return Players::NobodyYet;
	// The count may exceed what the list allows; Of leaves such a surplus alone. What was bought
	// today is carried over, so the price stays.
	KeepTries(state, user, list, {.left = *wanted, .bought = Tries::Of(state, user, list).bought});
	return {};
}

// When the day is set back, rows dated later are moved to the new day, or they would get nothing
// new until their old date had passed.
const Added tries({
    .tables = TryTables,
    .setBack = {"UPDATE tries SET day = ?2 WHERE day > ?2"},
    .routes = {{"/match/buyTimes", Buy}},
    .undo = {{Try, UndoBoughtTry}},
    .commands = {{"tries", SetTries}},
});

} // namespace

Held Tries::Of(State &state, int64_t user, int list) {
	auto [daily, most] = RulesOf(list);
	Json kept = state.store.Row("SELECT day, left, bought FROM tries WHERE user = ? AND list = ?", {user, list});
	if (kept.IsNull()) return {.left = most, .most = most};
	// A day in the future counts as none gone by. The upper bound loses nothing, since with at
	// least one new try a day, `most` days fill up everything.
	int left = kept["left"].Int(), days = std::clamp(state.Today() - kept["day"].Int(), 0, most);
	if (days == 0) return {left, most, kept["bought"].Int()};
	// With 2 a day and at most 6, a player who had 1 left two days ago has 5 now, and 6 after
	// three days. If he had 8, he keeps 8. `bought` starts again at 0.
	return {.left = std::max(left, std::min(left + days * daily, most)), .most = most};
}

bool Tries::Take(State &state, int64_t user, int list) {
	Held held = Of(state, user, list);
	if (held.left < 1) return false;
	held.left--;
	KeepTries(state, user, list, held);
	return true;
}

void Tries::GiveBack(State &state, int64_t user, int list) {
	Held held = Of(state, user, list);
	// Fills up to the most but takes away nothing: 4 of 5 becomes 5, while 5 stays 5 and a surplus
	// of 7 stays 7.
	held.left = std::max(held.left, std::min(held.left + 1, held.most));
	KeepTries(state, user, list, held);
}

} // namespace Service
