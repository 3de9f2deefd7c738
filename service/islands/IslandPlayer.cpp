/*
 * Counts a player's tries and places at the islands and sells more of both for diamonds. The
 * methods work on a copy of his row: Of reads it, the caller changes the counts, and Keep writes
 * it back. Tries belong to a day and places do not, so Of drops the former once the stored day has
 * passed.
 */
#include "service/islands/IslandPlayer.h"

#include "service/islands/Islands.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Purchases.h"
#include "service/payments/Receipts.h"
#include "service/shop/MonthCards.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *PlayerTable = R"(
	CREATE TABLE IF NOT EXISTS island_players (
		user INTEGER PRIMARY KEY, channel INTEGER NOT NULL DEFAULT 0, day INTEGER NOT NULL DEFAULT 0,
		used INTEGER NOT NULL DEFAULT 0, bought INTEGER NOT NULL DEFAULT 0, places INTEGER NOT NULL DEFAULT 0))";

enum Sold { OneTry = 1, OnePlace };

// A repeated request finds its receipt and pays nothing more. A try is sold only when none is
// left, a place only below the configured limit, and any other timesType is refused.
Json Buy(Call &call) {
	constexpr int TooFewDiamonds = 10101;
	int what = call.body["timesType"].Int();
	IslandPlayer player = IslandPlayer::Of(call);
	const Json &config = Islands::Config(), &prices = config["timesPay"];
	if (!Receipts::Earlier(call, Islands::Receipt)) {
		bool isTooMany = what == OnePlace ? player.places >= config["diamondsIncreaseLimit"].Int()
		                                  : what != OneTry || player.TriesLeft(call) > 0;
		if (isTooMany) return Answer(Code::Faulty);
		// The price rises with the tries bought today and stays at the last one: with three
		// prices, the sixth try costs as much as the third.
		int price = what == OnePlace ? config["increasePay"].Int()
		                             : prices[std::min(size_t(player.bought), prices.Size() - 1)].Int();
		// Paid before any count changes, so a refusal leaves the row as it was.
		if (!Diamonds::Spend(call.state, call.user, price, "islands", call.Token()))
			return Diamonds::Refuse(call, TooFewDiamonds);
		what == OneTry ? player.bought++ : player.places++;
		player.Keep(call);
		Receipts::Keep(call, Islands::Receipt, Answer(Code::Done), Json::Object().Set("sold", what));
	}
	IslandWaters waters = Islands::WatersOf(call);
	waters.Keep();
	return Answer(Code::Done).Set("userIslandInfo", Islands::DescribePlayer(call, waters));
}

/// A bought one, whose diamonds go with the ledger's lines, or the try of a fight.
void TakeTryBack(Call &call, const Json &done, Json &) {
	IslandPlayer player = IslandPlayer::Of(call);
	if (done["sold"].Int() == OneTry) player.bought = std::max(player.bought - 1, 0);
	if (done["sold"].Int() == OnePlace) player.places = std::max(player.places - 1, 0);
	if (done["tryOf"].Int() == call.state.Today()) player.used = std::max(player.used - 1, 0);
	player.Keep(call);
}

const Added islandPlayers({
    .tables = PlayerTable,
    .routes = {{"/match/islandBuyTimes", Buy}},
    .undo = {{Islands::Receipt, TakeTryBack}},
});

} // namespace

// No nightly reset is needed: counts of another day read as zero, while channel and places stay.
IslandPlayer IslandPlayer::Of(Call &call) {
	Json row = call.state.store.Row("SELECT * FROM island_players WHERE user = ?", {call.user});
	IslandPlayer player{.channel = row["channel"].Int(), .places = row["places"].Int()};
	if (row["day"].Int() != call.state.Today()) return player;
	player.used = row["used"].Int();
	player.bought = row["bought"].Int();
	return player;
}

// Replaces the whole row and stamps it with today, so call it on what Of returned, or the channel
// and bought places are lost.
void IslandPlayer::Keep(Call &call) const {
	call.state.store.Run("INSERT OR REPLACE INTO island_players VALUES (?, ?, ?, ?, ?, ?)",
	                     {call.user, channel, call.state.Today(), used, bought, places});
}

// Three a day, one bought and four used leave 0. The floor matters when a month card ends after
// its extra tries were used.
int IslandPlayer::TriesLeft(Call &call) const {
	int daily = Islands::Config()["dayResidueTimes"].Int();
	if (MonthCards::Runs(call.state, call.user)) daily += Islands::Config()["monthCardIncrease"].Int();
	return std::max(daily + bought - used, 0);
}

// The limit comes last and caps bought and owned extras too: 2 + 1 + 1 under a limit of 3 gives 3.
int IslandPlayer::AllPlaces(Call &call) const {
	int all = IslandWaters::Rules()["places"].Int() + places;
	if (Purchases::Owns(call.state, call.user, "Keldmoor_3_1300_Game")) all += Islands::Config()["VIPIncrease"].Int();
	return std::min(all, Islands::Config()["occupyLimit"].Int());
}

} // namespace Service
