// The month card: its days, its daily diamonds, and the issue of its turntable.

#include "service/shop/MonthCards.h"

#include "engine/base/DateTime.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Orders.h"
#include "service/payments/Product.h"
#include "service/payments/Receipts.h"
#include "tables/nobility_def.h"
#include "tables/roulette_def.h"

namespace Service {

namespace {

/// A card runs to the end of the day that lies `days` after the one on which it was bought. Where that lay in the
/// future once, it may have been the clock that was wrong then: `card_dates` keeps it, and it counts again when it has
/// come.
constexpr const char *CardTables = R"(
	CREATE TABLE IF NOT EXISTS month_cards (
		user INTEGER PRIMARY KEY, bought INTEGER NOT NULL DEFAULT 0, days INTEGER NOT NULL DEFAULT 0,
		months INTEGER NOT NULL DEFAULT 0, gift_day INTEGER NOT NULL DEFAULT 0);
	CREATE TABLE IF NOT EXISTS card_dates (user INTEGER PRIMARY KEY, bought INTEGER NOT NULL))";

enum CardRefusal { NoCard = 11901, Expired, TakenToday, WrongType };
constexpr int CardShop = 14, MonthCard = 10, DaysOfMonth = 30;
constexpr const char *DailyGift = "month card";

/// It begins at eight on the game's calendar, which is midnight in UTC.
int64_t CardDay(const State &state) { return state.Now() / Day; }

// Takes the later of the two purchase dates, but the one in card_dates only once it is no longer
// in the future. Null for a player without a row.
Json CardOf(State &state, int64_t user) {
	return state.store.Row("SELECT user, days, months, gift_day, max(bought, coalesce((SELECT bought FROM card_dates "
	                       "WHERE user = month_cards.user AND bought <= ?), 0)) AS bought "
	                       "FROM month_cards WHERE user = ?",
	                       {state.Now(), user});
}

// The last day counts: a card bought on day 100 with 30 days still runs on day 130.
bool Runs(const State &state, const Json &card) {
	return !card.IsNull() && state.Today() <= DayOf(card["bought"].Int64()) + card["days"].Int64();
}

// A gift day ahead of today counts as taken too.
bool IsTaken(const State &state, const Json &card) { return card["gift_day"].Int64() >= CardDay(state); }

/// The issues of the table take turns, one each month.
int TurntableIssue(const State &state) {
	std::vector<int> issues;
	for (auto &row : CSV::roulette_def::ms_table) issues.push_back(row.per_issue_id());
	DateTime today = DateTime::From(double(state.Now() / Second));
	// March 2024 is month 2024 * 12 + 2 = 24290, so with four issues the one at index 2 is on.
	return issues.empty() ? 0 : issues[(today.year * 12 + today.month - 1) % issues.size()];
}

Json Describe(Call &call) {
	Json card = CardOf(call.state, call.user), cards = Json::Array();
	// A card that has run out is left off the list, while the months bought in all are still told.
	if (Runs(call.state, card))
		cards.Add(Json::Object()
		              .Set("type", MonthCard)
		              .Set("buyTime", card["bought"])
		              .Set("receive", IsTaken(call.state, card))
		              .Set("remainingDays", card["days"]));
	return Json::Object()
	    .Set("stage", TurntableIssue(call.state))
	    .Set("card", cards)
	    .Set("mcTimes", card["months"].Int());
}

int MonthsIn(const Order &order) {
	constexpr int Months[] = {1, 3, 6};
	auto product = Product::Find(order.productID);
	// Shop ids 10, 11 and 12 become 0, 1 and 2, and so 1, 3 and 6 months. Other products end up
	// outside the range and give 0, which AddDays and Confirm take as not theirs.
	int size = product && product->shopType == CardShop ? product->shopID - MonthCard : -1;
	return size >= 0 && size < int(std::size(Months)) ? Months[size] : 0;
}

void AddDays(State &state, const Order &order) {
	int months = MonthsIn(order);
	if (months == 0) return;
	// The updates below need a row. A new one has bought 0, so it is started like an expired card.
	state.store.Run("INSERT OR IGNORE INTO month_cards (user) VALUES (?)", {order.user});
	// A card that no longer runs starts afresh now; one that runs keeps its start and only grows.
	// With 30 days from day 100, three months more make 120 days, up to day 220.
	if (!Runs(state, CardOf(state, order.user)))
		state.store.Run("UPDATE month_cards SET bought = ?, days = 0 WHERE user = ?", {state.Now(), order.user});
	state.store.Run("UPDATE month_cards SET days = days + ?, months = months + ? WHERE user = ?",
	                {months * DaysOfMonth, months, order.user});
}

Json PayDiamonds(Call &call) {
	Json card = CardOf(call.state, call.user);
	auto *gift = CSV::nobility_def::ms_table.Find(MonthCard);
	if (call.body["type"].Int() != MonthCard || !gift) return Answer(WrongType);
	if (card.IsNull()) return Answer(NoCard);
	if (!Runs(call.state, card)) return Answer(Expired);
	// Comes before IsTaken, as the first request has already set gift_day and its repeat would get
	// TakenToday.
	if (auto before = Receipts::Earlier(call, DailyGift)) return *before;
	if (IsTaken(call.state, card)) return Answer(TakenToday);
	call.state.store.Run("UPDATE month_cards SET gift_day = ? WHERE user = ?", {CardDay(call.state), call.user});
	int diamonds = 0;
	for (int i = 0; i < gift->prize_items_type().size(); i++)
		if (gift->prize_items_type()[i] == Diamonds::ItemType) diamonds += gift->prize_items_number()[i];
	Diamonds::Credit(call.state, call.user, diamonds, DailyGift, call.Token());
	return Receipts::Keep(call, DailyGift, Answer(Code::Done));
}

// For a gift taken today, one day less is enough for IsTaken to allow it again. The card is
// described after that, so the answer shows the gift as open.
void PutGiftBack(Call &call, const Json &, Json &answer) {
	call.state.store.Run("UPDATE month_cards SET gift_day = gift_day - 1 WHERE user = ?", {call.user});
	answer.Set("monthCard", Describe(call));
}

Json Tell(Call &call) { return Answer(Code::Done).Set("monthCard", Describe(call)); }

void Confirm(Call &call, const Order &order, Json &answer) {
	if (MonthsIn(order) > 0) answer.Set("monthCard", Describe(call));
}

// In setBack, ?1 is a time in milliseconds. Purchase dates after it must be copied to card_dates
// before the second statement cuts them down, or they would be lost. Gift days are cut to the day
// of ?1, so a date that was too late blocks the gift for that day only.
const Added monthCards({
    .tables = CardTables,
    .setBack = {"INSERT INTO card_dates SELECT user, bought FROM month_cards WHERE bought > ?1 "
                "ON CONFLICT DO UPDATE SET bought = max(bought, excluded.bought)",
                "UPDATE month_cards SET bought = ?1 WHERE bought > ?1",
                "UPDATE month_cards SET gift_day = ?1 / 86400000 WHERE gift_day > ?1 / 86400000"},
    .routes = {{"/pay/monthCardDiamonds", PayDiamonds}, {"/pay/getMonthCardInfo", Tell}},
    .undo = {{DailyGift, PutGiftBack}},
    .login = [](Call &call, Json &data) { data.Set("monthCard", Describe(call)); },
    .paid = AddDays,
    .confirmed = Confirm,
});

} // namespace

// Qualified, as the plain name would find the function of this namespace first.
bool MonthCards::Runs(State &state, int64_t user) { return Service::Runs(state, CardOf(state, user)); }

} // namespace Service
