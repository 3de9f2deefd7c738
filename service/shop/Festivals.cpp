/*
 * Grants the diamonds held by free festival goods, and tells whether today is a weekend. A request
 * must pass the checks of product, price and dates, then claim a row in festival_gifts, and only
 * then is it credited and given a receipt. Undoing that receipt removes the claim, so the goods
 * can be had again.
 */
#include "service/shop/Festivals.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"
#include "tables/holiday_def.h"
#include "tables/holiday_mall.h"

namespace Service {

namespace {

constexpr const char *FestivalTables = R"(
	CREATE TABLE IF NOT EXISTS festival_gifts (
		user INTEGER NOT NULL, goods INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (user, goods, day)))";

enum FestivalRefusal { GiftTaken = 10601, FestivalOver = 10602 };
constexpr int Daily = 2; ///< a kind of limit

constexpr const char *Gift = "festival gift"; ///< its receipt

/// Saturdays and Sundays count double.
bool IsWeekend(int day) {
	// Day 0, 1 January 1970, was a Thursday: (0 + 4) % 7 gives 4, and day 3 gives 0, a Sunday.
	int weekday = (day + 4) % 7; // 0 for Sunday
	return weekday == 0 || weekday == 6;
}

/// Whether a festival that sells in that shop is on.
bool IsOpen(int shop, int today) {
	int year = DateTime::From(double(today) * 86400).year;
	auto dayOf = [year](CSV::Ints date) {
		// Year 0 stands for the current year. A date of fewer than three parts is day 0: as a
		// start it has long passed, as an end it keeps the festival shut.
		return date.size() < 3 ? 0 : int(DateTime{date[0] ? date[0] : year, date[1], date[2]}.Seconds() / 86400);
	};
	for (auto &festival : CSV::holiday_def::ms_table)
		for (int id : festival.shop_id())
			if (id == shop && dayOf(festival.start_time()) <= today && today <= dayOf(festival.end_time())) return true;
	return false;
}

Json PayFreeDiamonds(Call &call) {
	// "Keldmoor_12_709131_Game"
	auto name = Split(call.body["productID"].AsText(), "_");
	auto *row = name.size() == 4 && name[1] == "12" ? CSV::holiday_mall::ms_table.Find(ToInt(name[2])) : nullptr;
	int diamonds = 0;
	for (int i = 0; row && row->price() == 0 && i < row->item_type().size(); i++)
		if (row->item_type()[i] == Diamonds::ItemType) diamonds += row->item_quantity()[i];
	int today = call.state.Today();
	// A missing row or one with a price leaves 0 diamonds, so this returns before row is read.
	if (diamonds < 1 || !IsOpen(row->shop_id(), today)) return Answer(FestivalOver);
	std::string gift = Format("{0} {1}", Gift, row->id());
	// Looked up before the claim, or a repeated request would be answered with GiftTaken.
	if (auto before = Receipts::Earlier(call, gift)) return *before;
	// Goods without a daily limit get day 0, so the primary key allows one claim in all; daily
	// ones get one a day.
	if (!call.state.store.Run("INSERT OR IGNORE INTO festival_gifts VALUES (?, ?, ?)",
	                          {call.user, row->id(), row->limit_type() == Daily ? today : 0}))
		return Answer(GiftTaken);
	Diamonds::Credit(call.state, call.user, diamonds, gift, call.Token());
	return Receipts::Keep(call, gift, Answer(Code::Done), Json::Object().Set("goods", row->id()));
}

/// Only the latest can be without its goods.
void PutBack(Call &call, const Json &done, Json &) {
	call.state.store.Run("DELETE FROM festival_gifts WHERE user = ?1 AND goods = ?2 AND day = (SELECT max(day) FROM "
	                     "festival_gifts WHERE user = ?1 AND goods = ?2)",
	                     {call.user, done["goods"]});
}

const Added festivals({
    .tables = FestivalTables,
    .routes = {{"/pay/freeDiamonds", PayFreeDiamonds}},
    .undo = {{Gift, PutBack}},
    .login = [](Call &call, Json &data) { data.Set("islandAssassin", Festivals::Assassin(call.state)); },
});

} // namespace

Json Festivals::Assassin(const State &state) {
	return Json::Object().Set("activityIsEnable", 1).Set("openHolidyAddition", int(IsWeekend(state.Today())));
}

} // namespace Service
