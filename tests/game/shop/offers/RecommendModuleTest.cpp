/*
 * Checks how a pair of goods type and id becomes a recommendPack, and how what was already bought
 * changes what the shop shows. The tests write purchase counts through PurchaseDropModule or set
 * recharge fields straight on the save, then ask RecommendModule or AccumulatedRechargePanel for
 * the outcome. Packs are built anew at each call of the Pack helper, so a purchase recorded
 * between two calls shows in the second. Order therefore matters: first-time values have to be
 * read before the purchase is recorded.
 */
#include "game/shop/offers/RecommendModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "tables/accumulated_recharge_def.h"
#include "tables/system_recharge_diamond_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

class Offers : public testing::Test {
protected:
	Game game;

	// Fills in the type and id alone; prices, limits, text and contents must come from the
	// screening. The result can be null, which GoodsBecomePacks asserts against before reading it.
	static std::shared_ptr<recommendPack> Pack(int type, int id) {
		return RecommendModule::ScreeningPurchasedRecommend(recommendPack{.type = type, .id = id});
	}
};

TEST_F(Offers, GoodsBecomePacks) {
	const struct {
		int type, id;
		size_t contents;
		int currency, price, before, limitType, limitCount;
		bool discount;
	} cases[] = {
	    {ShopType::Diamond, 401, 1, 2, 60, 75, 0, 3, true}, {ShopType::Package, 2, 3, 0, 12, 15, 0, 3, true},
	    {ShopType::LimitTime, 1, 0, 0, 6, 8, -1, 0, false}, {ShopType::Recharge, 2, 1, 0, 30, 30, -1, 0, false},
	    {ShopType::VIP, 1300, 0, 0, 30, 30, 0, 1, false},
	};
	for (auto &[type, id, contents, currency, price, before, limitType, limitCount, discount] : cases) {
		SCOPED_TRACE(type);
		auto pack = Pack(type, id);
		ASSERT_TRUE(pack);
		// A contents figure of 0 still demands one unit, since max(0, 1) is 1. The comparison is a
		// lower bound, so tables may add more to a pack.
		EXPECT_GE(pack->recommendPackUnitList.size(), std::max<size_t>(contents, 1));
		EXPECT_EQ(pack->priceType, currency);
		EXPECT_EQ(pack->price, price);
		EXPECT_EQ(pack->beforPrice, before);
		EXPECT_EQ(pack->limitType, limitType);
		EXPECT_EQ(pack->limitCount, limitCount);
		EXPECT_EQ(pack->isShowDiscount, discount);
		EXPECT_FALSE(pack->desc.empty());
	}
	auto offer = [](int type, int id) { return std::make_shared<recommendUnit>(recommendUnit{type, id, 1}); };
	// One of the four offers must come through, with state 1, the same value each unit was given
	// as its third member.
	auto packs = RecommendModule::ScreeningPurchasedRecommend({offer(14, 10), offer(9, 1), offer(9, 999), offer(0, 0)});
	ASSERT_EQ(packs.size(), 1);
	EXPECT_EQ(packs[0]->state, 1);
}

TEST_F(Offers, TheFirstRechargeGivesMore) {
	ChangedRows rows(CSV::system_recharge_diamond_def::ms_table, R"([{"id": 1, "first_diamond_drop_id": 95101}])");
	auto diamonds = [] { return Pack(ShopType::Recharge, 1)->recommendPackUnitList[0]->count; };
	// Taken before SetShopInfo records a purchase, as the last check compares the later amount
	// with this one.
	int first = diamonds();
	EXPECT_TRUE(Pack(ShopType::Recharge, 1)->isFirst);
	PurchaseDropModule::SetShopInfo(ShopType::Recharge, 1, 1);
	EXPECT_FALSE(Pack(ShopType::Recharge, 1)->isFirst);
	EXPECT_LT(diamonds(), first);
}

TEST_F(Offers, LimitsCountTheRightPurchases) {
	// The two records differ, 4 against 2, so the count returned tells which of them a limit type
	// was measured by.
	PurchaseDropModule::SetShopInfo(9, 1, 4);
	PurchaseDropModule::SetExpendsShopInfo(9, 1, 2);
	const struct {
		int type, most;
		// Type 0 with a limit of 4 is reached at 4 and reports it; with a limit of 5 it is not
		// reached and reports 0. Type 1 does the same with the other record, 2. Type -1 has no
		// limit: 4 purchases against a limit of 1 still give false, yet the count of 4 is
		// reported.
		bool reached;
		int count;
	} cases[] = {{0, 4, true, 4},  {0, 5, false, 0}, {1, 2, true, 2},
	             {1, 3, false, 0}, {2, 1, false, 0}, {-1, 1, false, 4}};
	for (auto &[type, most, reached, expected] : cases) {
		// No case expects -1, so a call that leaves count untouched fails.
		int count = -1;
		recommendPack pack{.type = 9, .id = 1, .limitType = type, .limitCount = most};
		EXPECT_EQ(RecommendModule::IsPurchaseLimit(pack, count), reached) << type;
		EXPECT_EQ(count, expected) << type;
	}
}

TEST_F(Offers, OwnedContentsAreNamed) {
	PurchaseDropModule::SetShopInfo(ShopType::Function, 1100, 1);
	auto part = [](int type, int id) {
		return std::make_shared<recommendPackUnit>(recommendPackUnit{.mallType = type, .mallID = id});
	};
	// Of these three parts 1100 alone was recorded as bought, so one name comes back.
	EXPECT_EQ(RecommendModule::GetRepeatGoods({part(2, 1101), part(2, 1100), part(4, 401)}),
	          std::vector<std::string>{"乌娜"});
}

TEST_F(Offers, GoodsWithoutAPictureKeepTheirParcel) {
	EXPECT_EQ(RecommendModule::GetSpriteOrNull(ShopType::FirstPay, 100), nullptr);
	const Sprite *parcel = RecommendModule::GetSprite(ShopType::FirstPay, 100);
	ASSERT_TRUE(parcel);
	for (int i = 0; i < 10; i++) EXPECT_EQ(RecommendModule::GetSprite(ShopType::FirstPay, 100), parcel);
}

TEST_F(Offers, RechargeIsRewardedWhileTheEventLasts) {
	OnlyRows tiers(CSV::accumulated_recharge_def::ms_table, R"([{"id": 1, "price": 6}, {"id": 2, "price": 30}])");
	GameSystem &system = FileSaveData::Me->GSystem;
	constexpr int64_t Now = 1772413200 + 8 * 3600;
	const struct {
		int paid;
		int64_t end;
		int looked;
		std::vector<int> received;
		// With tiers at 6 and 30, 6 paid and nothing received gives a dot, while 29 paid with tier
		// 1 received gives none, as tier 2 is still 1 short. With nothing paid, the dot depends on
		// the looked value. An end time of 0 hides nothing, but one 60 seconds past hides both.
		bool shown, dot;
	} cases[] = {
	    {-1, 0, -1, {}, false, false},     {0, 0, -1, {}, true, true},       {0, 0, 30000, {}, true, false},
	    {6, 0, 30000, {}, true, true},     {29, 0, 30000, {1}, true, false}, {6, Now - 60, -1, {}, false, false},
	    {6, Now + 60, -1, {}, true, true},
	};
	for (auto &[paid, end, looked, received, shown, dot] : cases) {
		system.accumulatedRecharge = paid;
		system.accumulatedRechargeEndTime = end;
		system.accumulatedRechargeDay = looked;
		system.receivedAccumulatedRechargeList_6 = received;
		EXPECT_EQ(AccumulatedRechargePanel::IsShow(), shown) << paid << " " << end;
		EXPECT_EQ(AccumulatedRechargePanel::IsShowRedPoint(), dot) << paid << " " << end;
	}
}

} // namespace
