// The chest store: what a chest holds, the free one of each week, and the tokens for the wheel.
#include "service/payments/Diamonds.h"
#include "service/payments/Orders.h"
#include "service/payments/Product.h"
#include "service/payments/Receipts.h"
#include "service/shop/Festivals.h"
#include "tables/drop_def.h"
#include "tables/limited_time_shop_treasure_chest.h"

namespace Service {

namespace {

using Chest = CSV::limited_time_shop_treasure_chest;

constexpr const char *ChestTables = R"(
	CREATE TABLE IF NOT EXISTS paid_chests (id TEXT PRIMARY KEY, multiple INTEGER NOT NULL, diamonds INTEGER NOT NULL);
	CREATE TABLE IF NOT EXISTS free_chests (user INTEGER NOT NULL, period INTEGER NOT NULL, PRIMARY KEY (user, period));
	CREATE TABLE IF NOT EXISTS wheel_tokens (user INTEGER PRIMARY KEY, count INTEGER NOT NULL))";

constexpr const char *OfStore = "chest store"; ///< the receipt of a free chest or a draw
constexpr int ChestShop = 15, FreeChest = 1, NotTheFreeOne = 17963, TakenAlready = 17964;
constexpr int PeriodDays = 7, FirstMonday = 4, AllChances = 10000;

/// The day on which it began.
int Period(const State &state) { return state.Today() - (state.Today() - FirstMonday) % PeriodDays; }

int FreeState(Call &call) {
	return call.state.store
	    .Value("SELECT count(*) FROM free_chests WHERE user = ? AND period = ?", {call.user, Period(call.state)})
	    .Int();
}

int Tokens(Call &call) {
	return call.state.store.Value("SELECT count FROM wheel_tokens WHERE user = ?", {call.user}).Int();
}

void AddTokens(State &state, int64_t user, int count) {
	state.store.Run("INSERT INTO wheel_tokens VALUES (?, ?) ON CONFLICT (user) DO UPDATE SET count = max(count + "
	                "excluded.count, 0)",
	                {user, count});
}

/// `tokens` were added by the request.
void TakeBack(Call &call, const Json &done, Json &) {
	AddTokens(call.state, call.user, -done["tokens"].Int());
	call.state.store.Run("DELETE FROM free_chests WHERE user = ? AND period = ?", {call.user, done["period"]});
}

struct Opening {
	int multiple = 0, diamonds = 0;
};

/// Draws what it holds, and credits its diamonds and tokens.
Opening Open(State &state, int64_t user, const Chest &chest, const std::string &token = {}) {
	int index = 0;
	for (int roll = state.Roll(0, AllChances); index + 1 < chest.multiple().size(); index++)
		if ((roll -= chest.probability()[index]) < 0) break;
	Opening opening{chest.multiple()[index]};
	if (auto *drop = CSV::drop_def::ms_table.Find(chest.treasure_chestid()[index]))
		for (int i = 0; i < drop->item_type().size(); i++)
			if (drop->item_type()[i] == Diamonds::ItemType)
				opening.diamonds += state.Roll(drop->min_item_num()[i], drop->max_item_num()[i] + 1);
	Diamonds::Credit(state, user, opening.diamonds, "chest", token);
	AddTokens(state, user, chest.ling());
	return opening;
}

void OpenPaidChest(State &state, const Order &order) {
	auto product = Product::Read(order.productID);
	if (!product || product->shopType != ChestShop) return;
	Opening opening = Open(state, order.user, *Chest::ms_table.Find(product->shopID));
	state.store.Run("INSERT OR REPLACE INTO paid_chests VALUES (?, ?, ?)",
	                {order.id, opening.multiple, opening.diamonds});
}

void TellOpening(Call &call, const Order &order, Json &answer) {
	Json chest = call.state.store.Row("SELECT * FROM paid_chests WHERE id = ?", {order.id});
	if (!chest.IsNull())
		answer.Set("data", Json(answer["data"])
		                       .Set("multiple", chest["multiple"])
		                       .Set("randomDiamonds", chest["diamonds"])
		                       .Set("navigationLing", Tokens(call)));
}

Json WithPeriod(Call &call, Json data) {
	data.Set("storeupdateday", Period(call.state)).Set("freestate", FreeState(call));
	return Answer(Code::Done).Set("resData", call.state.keys.Encipher(data));
}

/// The game asks on each new day, which may also begin or end a weekend.
Json TellPeriod(Call &call) {
	return WithPeriod(call, Json::Object().Set("islandAssassin", Festivals::Assassin(call.state)));
}

Json GiveFreeChest(Call &call) {
	auto refuse = [&](int code) {
		return Answer(code).Set("storeUpdateDay", Period(call.state)).Set("freeState", FreeState(call));
	};
	auto product = Product::Read(call.data["goodsID"].Text());
	if (!product || product->shopType != ChestShop || product->shopID != FreeChest) return refuse(NotTheFreeOne);
	if (auto before = Receipts::Earlier(call, OfStore)) return WithPeriod(call, *before);
	if (!call.state.store.Run("INSERT OR IGNORE INTO free_chests VALUES (?, ?)", {call.user, Period(call.state)}))
		return refuse(TakenAlready);
	const Chest &chest = *Chest::ms_table.Find(FreeChest);
	auto [multiple, diamonds] = Open(call.state, call.user, chest, call.Token());
	Json found = Json::Object().Set("multiple", multiple).Set("adddiamonds", diamonds);
	Json done = Json::Object().Set("tokens", chest.ling()).Set("period", Period(call.state));
	return WithPeriod(call, Receipts::Keep(call, OfStore, found, done));
}

Json TellTokens(Call &call) {
	return Answer(Code::Done).Set("data", call.state.keys.Encipher(Json::Object().Set("navigationling", Tokens(call))));
}

Json SpendTokens(Call &call) {
	int count = call.data["count"].Int();
	if (count < 1) return Answer(Code::Faulty);
	if (!Receipts::Earlier(call, OfStore)) {
		if (Tokens(call) < count) return Answer(Code::Soft).Set("navigationLing", Tokens(call));
		AddTokens(call.state, call.user, -count);
		Receipts::Keep(call, OfStore, Answer(Code::Done), Json::Object().Set("tokens", -count));
	}
	return Answer(Code::Done)
	    .Set("resData", call.state.keys.Encipher(Answer(Code::Done).Set("navigationling", Tokens(call))));
}

void AddStore(Call &call, Json &data) {
	Json store;
	store.Set("storeUpdateDay", Period(call.state))
	    .Set("freeState", FreeState(call))
	    .Set("navigationLing", Tokens(call));
	store.Set("refresh_time", PeriodDays - 1).Set("existence_time_treasure_chest", PeriodDays - 1);
	data.Set("newLimitStore", store);
}

const Added chestStore({
    .tables = ChestTables,
    .routes = {{"/pay/getRandomMultipleGiftPackInfo", TellPeriod},
               {"/pay/buyFreeRandomMultipleGiftPack", GiveFreeChest},
               {"/pay/queryNavigationLing", TellTokens},
               {"/pay/consumeNavigationLing", SpendTokens}},
    .undo = {{OfStore, TakeBack}},
    .login = AddStore,
    .paid = OpenPaidChest,
    .confirmed = TellOpening,
});

} // namespace

} // namespace Service
