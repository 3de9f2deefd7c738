/*
 * Offers the week's pages of goods and remembers what each paid order of a page holds. Announcing
 * a page stores its goods for the player; GoodsOf copies them to the order the first time it is
 * asked, and reads that copy from then on. So a change of stage between announcement and payment
 * does not change what the order holds.
 */
#include "service/shop/WeeklyShop.h"

#include "engine/base/Texts.h"
#include "service/payments/Product.h"

namespace Service {

namespace {

constexpr const char *PageTables = R"(
	CREATE TABLE IF NOT EXISTS announced_pages (
		user INTEGER NOT NULL, page INTEGER NOT NULL, goods TEXT NOT NULL, PRIMARY KEY (user, page));
	CREATE TABLE IF NOT EXISTS paid_pages (id TEXT PRIMARY KEY, goods TEXT NOT NULL))";

constexpr int PageShop = 16, FirstFriday = 1;

// Day 1, 2 January 1970, was a Friday: days 1 to 7 are stage 0, and day 8 begins stage 1.
int WeeklyStage(const State &state) { return (state.Today() - FirstFriday) / 7; }

Json Pages(const State &state) {
	Json stages = State::Content("weekly_shop");
	// After the last stage the list starts over; an empty list gives no pages.
	return stages.Size() ? stages[size_t(WeeklyStage(state)) % stages.Size()] : Json::Object();
}

void AddOffer(Call &call, Json &data) {
	Json offer = Json::Object()
	                 .Set("stage", WeeklyStage(call.state))
	                 .Set("time", call.state.Now())
	                 .Set("shop", Pages(call.state));
	data.Set("limitShop_3", call.state.keys.Pack(offer));
}

Json TellOffer(Call &call) {
	Json data;
	AddOffer(call, data);
	return Answer(Code::Done).Set("data", data);
}

Json Announce(Call &call) {
	int page = call.data["index"].Int();
	Json goods = Pages(call.state)[AsText(page)];
	if (goods.Size() == 0) return Answer(Code::Faulty);
	// A later announcement of the same page replaces the earlier one.
	call.state.store.Run("INSERT OR REPLACE INTO announced_pages VALUES (?, ?, ?)", {call.user, page, goods.Write()});
	return Answer(Code::Done);
}

void TellGoods(Call &call, const Order &order, Json &answer) {
	if (Json goods = WeeklyShop::GoodsOf(call.state, order); goods.IsArray())
		answer.Set("data", Json(answer["data"]).Set("includeGoodsArr", goods));
}

const Added weeklyShop({
    .tables = PageTables,
    .routes = {{"/pay/getLimitShopV3Info", TellOffer, Packed}, {"/pay/prePaylimitShopV3", Announce, Packed}},
    .login = AddOffer,
    .confirmed = TellGoods,
});

} // namespace

Json WeeklyShop::GoodsOf(State &state, const Order &order) {
	auto page = Product::Read(order.productID);
	if (!page || page->shopType != PageShop) return {};
	Json goods = state.store.Value("SELECT goods FROM paid_pages WHERE id = ?", {order.id});
	if (goods.IsNull()) {
		goods = state.store.Value("SELECT goods FROM announced_pages WHERE user = ? AND page = ?",
		                          {order.user, page->shopID});
		// Nothing was announced for this page, so the goods of the current stage count.
		if (goods.IsNull()) goods = Pages(state)[AsText(page->shopID)].Write();
		state.store.Run("INSERT INTO paid_pages VALUES (?, ?)", {order.id, goods});
	}
	return Json::Parse(goods.Text()).value_or(Json());
}

} // namespace Service
