// Whatever goes wrong at whichever step of a payment: the order arrives once, and the diamonds are the service's.

#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "tables/system_limit_time_content.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

namespace {

constexpr ItemKind Timber{1, 10002}, CopperHook{1, 20001}, SilverHook{1, 20002}, PerfectDraught{1, 10093},
    Draught{1, 10081}, Rope{1, 10017};
// Tells Suffer to let the payment run its course. Zero could not mean this, as it stands for
// leaving in the very frame of the yes.
constexpr int NoKill = -1;

struct Mishap {
	const char *before; ///< a line of a play, or none
	int killedAfter;    ///< frames from the player's yes
};

// GoogleTest finds this by its name and prints the mishap with a failing case. The null has to be
// caught here, since streaming a null const char* is undefined.
void PrintTo(const Mishap &mishap, std::ostream *to) {
	*to << (mishap.before ? mishap.before : "all well") << ", kill at " << mishap.killedAfter;
}

class ExactlyOnce : public Shopping {
protected:
	// One order under one mishap. The mishap is laid before the order is made, so that it is in
	// wait when the payment begins, and the balances are compared only after the return, when the
	// game's diamonds must equal the service's.
	void Suffer(const Mishap &mishap, const std::function<void()> &order) {
		if (mishap.before) Do(mishap.before);
		order();
		PayMoney();
		if (mishap.killedAfter == NoKill) {
			Do("wait 0.2");
			Do("later 61s");
			Do("wait 0.2");
		} else {
			// Frames become seconds at sixty a second, so 30 passes half a second. With a whole 60
			// the division would give 0 for each count below it.
			Game::Pass(mishap.killedAfter / 60.0);
		}
		Return();
		EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
	}
	// Type and id are captured by value, because the function runs after this call has ended.
	static std::function<void()> Order(int type, int id) {
		return [=] { EXPECT_TRUE(Purchase::Of(type, id)->Pay()); };
	}
};

class ExactlyOnceAfter : public ExactlyOnce, public testing::WithParamInterface<Mishap> {};

TEST_P(ExactlyOnceAfter, PackagesAPageAndAChest) {
	int timber = Has(Timber);
	Suffer(GetParam(), Order(ShopType::Package, 1));
	Suffer(GetParam(), Order(ShopType::Package, 4)); // a lasting one, which the login lists
	Suffer(GetParam(), Order(ShopType::Chest, 2));
	// The balance gives away which multiple was drawn: 1200 means (1200 - 1120) / 40 = 2, and so
	// six copper hooks. The division rounds down and would let 1210 pass as well, but the exact
	// balance asked for at the end does not.
	int multiple = (Online::Diamonds() - 1120) / 40;
	EXPECT_THAT(multiple, testing::AnyOf(1, 2, 5));
	EXPECT_EQ(Has(CopperHook), 3 * multiple);
	EXPECT_EQ(Has(SilverHook), 10);
	Suffer(GetParam(), [] { NewLimitStoreData::newLimitStoreData_V3->OnClickBuy(3); });
	// Coming back once more, with no order open, must not deliver anything again.
	Return();

	EXPECT_EQ(Has(Timber), timber + 50);
	for (int id : {1, 4}) EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Package, id), 1);
	const NewLimitStoreData &store = NewLimitStoreData::OfGame();
	EXPECT_EQ(store.GetChestInventory(2), 2);
	EXPECT_EQ(store.NavigationOrder, 1);
	EXPECT_THAT(store.purchasedIndexList, testing::ElementsAre(3));
	auto page = NewLimitStoreData::newLimitStoreData_V3->goodsDic[3];
	EXPECT_EQ(page.size(), 2u);
	for (auto [type, id] : page) EXPECT_EQ(PurchaseDropModule::GetBuyNum(type, id), 1);
	ExpectDiamonds(1120 + 40 * multiple);
}

// Suffer lays its mishap afresh for each order, so all four orders of the test meet it.
const Mishap Mishaps[] = {
    {nullptr, 0},
    {nullptr, 1},
    {nullptr, 2},
    {nullptr, 3},
    {"host Pay silent", 30},
    {"host Pay late", NoKill},
    {"host Pay twice", NoKill},
    {"service spoil /pay/wxPayQuery lost", NoKill},
    {"service spoil /pay/wxPayQuery late 20", NoKill},
    {"service spoil /pay/wxPayQuery late 20", 30},
    {"service spoil /pay/wxPayQuery signature", NoKill},
};
INSTANTIATE_TEST_SUITE_P(Mishaps, ExactlyOnceAfter, testing::ValuesIn(Mishaps));

/// The title delivers them before the order is recovered, and has no game for their items.
TEST_F(ExactlyOnce, TheItemsOfLastingGoodsReachTheGame) {
	ChangedRows offers(CSV::system_limit_time_content::ms_table, R"([{"id": 1, "drop_id": 91402, "goods_type": 1}])");
	const struct {
		int type, id;
		ItemKind item;
		int count;
	} cases[] = {{ShopType::VIP, 1300, PerfectDraught, 1},
	             {ShopType::Function, Goods::WelcomePack, Draught, 3},
	             {ShopType::LimitTime, 1, Rope, 5},
	             {ShopType::Recommended, 16, Draught, 1},  // may be bought twice
	             {ShopType::Recommended, 17, Timber, 50}}; // holds a package
	// The count is read anew for each case, since two of them bring draughts and the second would
	// otherwise see those of the first.
	for (auto [type, id, item, count] : cases) {
		SCOPED_TRACE(Goods::ProductKey(type, id));
		int before = Has(item);
		Suffer({nullptr, 0}, Order(type, id));
		EXPECT_EQ(Has(item), before + count);
		EXPECT_EQ(PurchaseDropModule::GetBuyNum(type, id), 1);
	}
}

} // namespace
