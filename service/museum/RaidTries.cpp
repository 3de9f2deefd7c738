/*
 * Counts the tries a player has used, by day and kind, and sets them against the daily allowance
 * in the rules. Taking, buying and undoing go through CountTries, which adds or subtracts. A new
 * day has no rows yet, so it starts with the full allowance without any reset.
 */
#include "service/museum/RaidTries.h"

#include "service/museum/Museums.h"
#include "service/museum/Sides.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *RaidTryTables = R"(
	CREATE TABLE IF NOT EXISTS museum_tries (
		user INTEGER NOT NULL, day INTEGER NOT NULL, kind INTEGER NOT NULL, used INTEGER NOT NULL,
		PRIMARY KEY (user, day, kind)))";

// The key of the allowance in the rules. The number of a kind is stored in the table and in
// receipts, so renumbering the enum would change what old rows mean.
const char *NameOf(RaidTry kind) {
	switch (kind) {
	case RaidTry::Attack: return "dayTimes";
	case RaidTry::Revenge: return "dayRevengeTimes";
	case RaidTry::Steal: return "dayStealTimes";
	case RaidTry::Team: return "dailyTeamTimes";
	}
	return "";
}

// The count may fall below 0, which stands for tries beyond the allowance.
void CountTries(State &state, int64_t user, int day, RaidTry kind, int more) {
	state.store.Run("INSERT INTO museum_tries VALUES (?, ?, ?, ?) "
	                "ON CONFLICT DO UPDATE SET used = used + excluded.used",
	                {user, day, int(kind), more});
}

Json BuyAttack(Call &call) {
	State &state = call.state;
	// Comes before the payment, so a repeated request is not charged again.
	if (auto before = Receipts::Earlier(call, Museums::OfRaid)) return *before;
	constexpr int TooFewDiamonds = 10775;
	int price = Museums::Rules()["addTimesDiamonds"].Int();
	if (!Diamonds::Spend(state, call.user, price, "museum attack", call.Token()))
		return Museums::Refuse(TooFewDiamonds);
	// A bought try is one fewer used. With an allowance of 5 and none used, the count becomes -1
	// and Left gives 6, for today alone.
	CountTries(state, call.user, state.Today(), RaidTry::Attack, -1);
	return Receipts::Keep(call, Museums::OfRaid,
	                      Museums::Done(Json::Object().Set("resourceBaseInfo", Sides::BaseInfo(state, call.user))),
	                      Json::Object().Set("day", state.Today()).Set("bought", 1));
}

/// The diamonds come back by the ledger.
void GiveTriesBack(Call &call, const Json &done, Json &) {
	// The day comes from the receipt, so undoing after midnight corrects the day on which the
	// tries were taken. A bought try is taken away by adding one.
	int day = done["day"].Int();
	for (const Json &kind : done["tries"].Elements()) CountTries(call.state, call.user, day, RaidTry(kind.Int()), -1);
	if (done.Has("bought")) CountTries(call.state, call.user, day, RaidTry::Attack, 1);
}

const Added raidTries({
    .tables = RaidTryTables,
    .routes = {{"/match/buyIntrusionTimes", BuyAttack, Packed}},
    .undo = {{Museums::OfRaid, GiveTriesBack}},
});

} // namespace

int RaidTries::Left(State &state, int64_t user, RaidTry kind, int day) {
	Json used = state.store.Value("SELECT used FROM museum_tries WHERE user = ? AND day = ? AND kind = ?",
	                              {user, day, int(kind)});
	// Undoing a purchase whose try was already used can push the count above the allowance, hence
	// the floor of 0.
	return std::max(Museums::Rules()[NameOf(kind)].Int() - used.Int(), 0);
}

// Does not ask whether a try is left; that is up to the caller.
void RaidTries::Take(State &state, int64_t user, RaidTry kind, int day) { CountTries(state, user, day, kind, 1); }

// Fills in the fields that GiveTriesBack reads, for the caller to keep in the receipt. A kind
// given twice is counted and returned twice.
void RaidTries::Take(Call &call, const std::vector<RaidTry> &kinds, Json &undo) {
	Json taken = Json::Array();
	for (RaidTry kind : kinds) {
		Take(call.state, call.user, kind, call.state.Today());
		taken.Add(int(kind));
	}
	undo.Set("day", call.state.Today()).Set("tries", taken);
}

} // namespace Service
