/*
 * Checks what the shops say about their goods and how purchases are counted. Answers to single
 * questions are compared with table rows, and whole tables are walked to see that each good has a
 * picture and, outside the seasonal shop, can be delivered. The other tests record purchases
 * through PurchaseDropModule or ActivityRecord, or start the limited offer, and read the state
 * back. That state is shared through singletons such as FileSaveData::Me and PlayerData::Me, which
 * the fixture's Game has to outlive. Time moves only when a test shifts it, and the daily and
 * weekly resets run only when called.
 */
#include "game/shop/ShopModule.h"
#include "engine/draw/Pictures.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/small_mall.h"
#include "tables/system_mall_package_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

// gtest builds a new fixture object for each test, so each one runs with a Game of its own.
class Shops : public testing::Test {
protected:
	Game game;

	// Shifts the clock by days of 86400 seconds. This alone resets no counter: the shop updates
	// have to be called afterwards.
	static void PassDays(int days) { TimeSystem::Me().RealTime += days * 86400.0; }
	// Reads the counter that SetExpendsShopInfo raises, not the one behind SetShopInfo.
	static int Bought(int type, int id) { return PurchaseDropModule::GetExpendsBuyNum(type, id); }
};

TEST_F(Shops, GoodsTellOfThemselves) {
	// The numbers GetShopInfo takes as its request, counted up from 1: Price is 3, Limit 6 and
	// Currency 8. Inserting or moving an entry changes what the cases ask for.
	enum { Name = 1, Desc, Price, Before, Note, Limit, Kind, Currency };
	// With this row, Limit answers -1 in spite of a limit_num of 4, the same answer that a missing
	// row of this shop gives.
	ChangedRows small(CSV::small_mall::ms_table, R"([{"id": 1, "limit_type": -1, "limit_num": 4, "price_type": 2}])");
	// Answers are texts, even for numbers. For a missing good the answer depends on both shop and
	// request, such as "0" for a price, "" for a name and "1" for a holiday limit, while an
	// unknown shop type gives an empty text.
	const struct {
		int type, id, request;
		const char *answer;
	} cases[] = {
	    {ShopType::Diamond, 401, Name, "沙丁鱼罐头×5"},
	    {ShopType::Diamond, 401, Price, "60"},
	    {ShopType::Diamond, 401, Before, "75"},
	    {ShopType::Diamond, 401, Currency, "2"},
	    {ShopType::Diamond, 401, Limit, "3"},
	    {ShopType::Function, 1100, Currency, "0"},
	    {ShopType::Function, 1009, Before, ""}, // has a column for it, but the shops do not tell
	    {ShopType::VIP, 7, Name, "灯塔之友"},   // there is one card
	    {ShopType::SmallMall, 1, Limit, "-1"},
	    {ShopType::Recharge, 1, Limit, ""},
	    // Goods that do not exist
	    {ShopType::Package, 999, Price, "0"},
	    {ShopType::Package, 999, Name, ""},
	    {ShopType::SmallMall, 999, Limit, "-1"},
	    {ShopType::Holiday, 999, Limit, "1"},
	    {17, 1, Price, ""},
	    {0, 0, Price, ""},
	};
	for (auto &[type, id, request, answer] : cases)
		EXPECT_EQ(ShopModule::GetShopInfo(type, id, request), answer) << type << " " << id << " " << request;
	// GetShopName has no name for the very card that GetShopInfo names above, so the two are not
	// interchangeable.
	EXPECT_EQ(ShopModule::GetShopName(ShopType::VIP, 7), "");
}

TEST_F(Shops, WhatIsOnSaleHasAPictureAndContents) {
	// Each shop type is paired with the table whose row ids are its goods, so a row added to one
	// of these tables is tested without a change here.
	const std::pair<int, const char *> shops[] = {
	    {ShopType::FirstPay, "system_first_pay_def"},
	    {ShopType::Function, "system_mall_function_def"},
	    {ShopType::Diamond, "system_mall_diamond_def"},
	    {ShopType::Appearance, "system_mall_appear_def"},
	    {ShopType::Recharge, "system_recharge_diamond_def"},
	    {ShopType::LimitTime, "system_limit_time_content"},
	    {ShopType::Package, "system_mall_package_def"},
	    {ShopType::Holiday, "holiday_package_def"},
	    {ShopType::SmallMall, "small_mall"},
	    {ShopType::HolidayMall, "holiday_mall"},
	    {ShopType::GiftPack, "gift_pack"},
	    {ShopType::Recommended, "recommend_commodity_def"},
	};
	for (auto [type, table] : shops) {
		const CSV::TableRows *rows = CSV::FindTable(table)->Rows();
		for (size_t i = 0; i < rows->Size(); i++) {
			int id = rows->Row(i)->id();
			const Sprite *icon = ShopModule::GetShopIcon(type, id);
			// The icon is tested for null before its name is read. A sprite alone is not enough,
			// as the picture of that name must be found too.
			EXPECT_TRUE(icon && Pictures::Find(icon->name)) << table << " " << id;
			// Seasonal goods need a picture but are excused from delivery; the || below then skips
			// CanDeliver for them.
			bool isSeasonal = type == ShopType::HolidayMall;
			EXPECT_TRUE(isSeasonal || PurchaseDropModule::CanDeliver(type, id)) << table << " " << id;
		}
	}
}

TEST_F(Shops, WhatIsLeftFollowsFromWhatWasBought) {
	// Package 2 is made to hold a single good, number 1009 of mall type 2. The zeros fill the two
	// slots that stay empty.
	ChangedRows packages(CSV::system_mall_package_def::ms_table,
	                     R"([{"id": 2, "package_type": 1, "mall_type": [2, 0, 0], "mall_id": [1009, 0, 0]}])");
	auto left = [](int id) { return ShopModule::GetShopInventory(ShopType::Package, id); };
	EXPECT_EQ(left(1), 3);
	PurchaseDropModule::SetShopInfo(ShopType::Package, 1, 2);
	EXPECT_EQ(left(1), 3) << "counts by the game";
	// Two calls add up instead of replacing each other: 2 and 3 make 5. That is more than the 3 on
	// offer, and the stock left stops at 0 instead of falling to -2.
	PurchaseDropModule::SetExpendsShopInfo(ShopType::Package, 1, 2);
	PurchaseDropModule::SetExpendsShopInfo(ShopType::Package, 1, 3);
	EXPECT_EQ(Bought(ShopType::Package, 1), 5);
	EXPECT_EQ(left(1), 0);

	// Package 2 is the opposite of package 1: here the counter behind SetShopInfo is the one that
	// lowers the stock.
	PurchaseDropModule::SetShopInfo(ShopType::Package, 2, 1);
	EXPECT_EQ(left(2), 2) << "counts by the account";
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Function, 1009), 1) << "came with it";
	// The copy from the package raised the count of 1009 to 1, yet the good still passes for a
	// first purchase.
	EXPECT_TRUE(PurchaseDropModule::IsFirstBuyShop(ShopType::Function, 1009));

	EXPECT_FALSE(ShopModule::ShopIsHave(ShopType::Function, 1100));
	// Nothing is bought here. An entry in the saved RoleList is enough for good 1100 to count as
	// owned.
	FileSaveData::Me->GProperty.RoleList.push_back(3);
	EXPECT_TRUE(ShopModule::ShopIsHave(ShopType::Function, 1100));
}

TEST_F(Shops, DaysAndWeeksBeginAnew) {
	// The updates are run together after each jump in time, so a step shows their joint effect.
	auto update = [] {
		ShopModule::UpdateDayShop();
		ShopModule::UpdateWeekShop();
		ShopModule::ClearWeekShopNum();
	};
	constexpr int Daily = 402, Weekly = 404, Normal = 401;
	// The steps below count days from a Monday, so on another weekday their expectations would
	// mean nothing and the test stops here.
	ASSERT_EQ(TimeFormat::GetNowWeeks(), 1) << "a Monday";
	// Run once before anything is bought, so that a reset still due at the start cannot wipe the
	// purchases.
	update();
	for (int id : {Daily, Weekly, Normal}) PurchaseDropModule::SetExpendsShopInfo(ShopType::Diamond, id, 1);
	// Days are counted from the step before: 0 is Monday, 1 Tuesday, 5 more Sunday and 1 more
	// Monday again. The daily good is back at 0 on Tuesday, the weekly one keeps its 1 through
	// Sunday and loses it on the seventh day.
	const struct {
		int days, daily, weekly;
	} steps[] = {{0, 1, 1}, {1, 0, 1}, {5, 0, 1}, {1, 0, 0}}; // until the next Monday
	for (auto &[days, daily, weekly] : steps) {
		PassDays(days);
		update();
		EXPECT_EQ(Bought(ShopType::Diamond, Daily), daily) << days;
		EXPECT_EQ(Bought(ShopType::Diamond, Weekly), weekly) << days;
		EXPECT_EQ(Bought(ShopType::Diamond, Normal), 1);
	}
}

TEST_F(Shops, PurchasesOfADayAreCounted) {
	EXPECT_EQ(ActivityRecord::GetTodayShopBuyTimes(4, 200), 0);
	ActivityRecord::SetTodayShopBuyTimes(4, 200, 2);
	// Despite its name the setter adds: 2 and then 1 are read back as 3. The count of the week is
	// kept apart and stays at 0.
	ActivityRecord::SetTodayShopBuyTimes(4, 200, 1);
	EXPECT_EQ(ActivityRecord::GetTodayShopBuyTimes(4, 200), 3);
	EXPECT_EQ(ActivityRecord::GetWeekShopBuyTimes(4, 200), 0);
}

TEST_F(Shops, ANewGameGetsAnOfferForALimitedTime) {
	FileShopInfo &shop = *PlayerData::Me->ThisFileShopInfo;
	ShopModule::InitShopInfo();
	int first = shop.LimitShopID;
	EXPECT_GT(first, 0);
	// The lower bound belongs to the range, the upper one does not: 72 may occur, 120 may not.
	EXPECT_GE(shop.LimitShopCDTime, 72);
	EXPECT_LT(shop.LimitShopCDTime, 120);
	// Further calls must keep the offer. If they chose anew, a single call might hit the same ID
	// by chance, but hardly ten in a row.
	for (int i = 0; i < 10; i++) ShopModule::InitShopInfo();
	EXPECT_EQ(shop.LimitShopID, first);
}

} // namespace
