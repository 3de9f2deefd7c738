#include "service/payments/Purchases.h"

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Product.h"
#include "service/shop/WeeklyShop.h"
#include "tables/system_vip_function_def.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *PurchaseTables = R"(
	CREATE TABLE IF NOT EXISTS order_diamonds (id TEXT PRIMARY KEY, diamonds INTEGER NOT NULL))";

constexpr int TakenToday = 10601, HasNoCard = 10602;
constexpr int VIPCard = 1300, DeepestNesting = 8;

struct Held {
	Product product;
	int count; ///< 0 for goods that only count as bought
};

void Unpack(std::string_view productID, int count, std::vector<Held> &all, int depth = 0) {
	auto product = Product::Read(productID);
	if (!product || depth > DeepestNesting) return;
	all.push_back({*product, count});
	for (const Product::Inner &inner : product->inside)
		Unpack(inner.productID, count ? inner.count : 0, all, depth + 1);
}

/// The goods of an order and all inside them, the outer ones first.
std::vector<Held> GoodsOf(State &state, const Order &order) {
	std::vector<Held> all;
	Unpack(order.productID, 1, all);
	Json page = WeeklyShop::GoodsOf(state, order);
	for (const Json &goods : page.Elements()) Unpack(goods.Text(), 1, all);
	return all;
}

std::vector<Held> GoodsOf(State &state, int64_t user) {
	std::vector<Held> all;
	for (const Order &order : Orders::PaidBy(state, user))
		std::ranges::copy(GoodsOf(state, order), std::back_inserter(all));
	return all;
}

/// The game takes back what is missing here, so the list is always sent.
void ListLastingGoods(Call &call, Json &data) {
	Json owned = Json::Object();
	for (const auto &[product, count] : GoodsOf(call.state, call.user))
		if (product.isLasting) owned.Set(product.ID(), owned[product.ID()].Int() + 1);
	data.Set("funcs_json", owned);
}

void CreditDiamonds(State &state, const Order &order) {
	std::vector<Held> ever = GoodsOf(state, order.user);
	int64_t sum = 0;
	for (const Held &held : GoodsOf(state, order)) {
		bool isFirst =
		    std::ranges::count_if(ever, [&](auto &one) { return one.product.ID() == held.product.ID(); }) == 1;
		sum += held.count * (isFirst ? held.product.firstDiamonds : held.product.diamonds);
	}
	Diamonds::Credit(state, order.user, sum, order.productID);
	state.store.Run("INSERT OR REPLACE INTO order_diamonds VALUES (?, ?)", {order.id, sum});
}

/// As many as the table says, whatever the game asks for.
Json GiveVIPDiamonds(Call &call) {
	auto *card = CSV::system_vip_function_def::ms_table.Find(VIPCard);
	if (!card || !Purchases::Owns(call.state, call.user, "Keldmoor_3_1300_Game")) return Answer(HasNoCard);
	std::string todaysGift = Format("vip {0}", call.state.Today());
	if (Diamonds::HasGot(call.state, call.user, todaysGift) && !Diamonds::IsRepeated(call)) return Answer(TakenToday);
	return Diamonds::PayOut(call, card->diamond_drop(), todaysGift);
}

/// The newest paid order, of that product if one is named. Its diamonds go back as far as they are still there.
Problem Refund(State &state, Words words) {
	std::string productID = words.Next();
	Json order = state.store.Row("SELECT id, user, diamonds FROM orders LEFT JOIN order_diamonds USING (id) "
	                             "WHERE paid IS NOT NULL AND ? IN ('', product) ORDER BY paid DESC, orders.rowid DESC",
	                             {productID});
	if (order.IsNull()) return "no such order was paid";
	int64_t user = order["user"].Int64();
	if (int back = std::min(order["diamonds"].Int(), Diamonds::Balance(state, user)); back > 0)
		Diamonds::Spend(state, user, back, "refund");
	state.store.Run("DELETE FROM orders WHERE id = ?", {order["id"]});
	return {};
}

const Added purchases({
    .tables = PurchaseTables,
    .routes = {{"/pay/vipDiamonds", GiveVIPDiamonds}},
    .commands = {{"refund", Refund}},
    .login = ListLastingGoods,
    .paid = CreditDiamonds,
});

} // namespace

bool Purchases::Owns(State &state, int64_t user, std::string_view productID) {
	return std::ranges::any_of(GoodsOf(state, user), [&](auto &held) { return held.product.ID() == productID; });
}

} // namespace Service
