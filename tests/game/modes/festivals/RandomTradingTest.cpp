/*
 * Plays random purchases, trades and wheel draws and checks after each that the price was taken
 * exactly when the goods came. The helpers read balances and counts just before acting, so they
 * can follow one another in any order and a refused action is as good a check as a successful one.
 * Afterwards the game is saved and restarted to see that oil and trades survive, and a second test
 * begins a new game to see that they do not carry over.
 */
#include "engine/base/Random.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/modes/festivals/holiday/FestivalWheel.h"
#include "game/save/SlotSave.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_mall.h"
#include "tests/Game.h"
#include "tests/game/tasks/Calendar.h"

#include <gtest/gtest.h>

namespace {

constexpr int LampOil = 709031, Trades = 709032, Wheel = 709003;

class RandomTrading : public testing::Test {
protected:
	RandomTrading() {
		game.Begin("settled");
		FestivalModule::UpdateHolidayInfo(3);
	}
	static int Gold() { return BackpackModule::GetPropNum(Items::Gold); }
	static int Oil() { return BackpackModule::GetPropNum(PropType::FestivalItem, LampOil); }

	/// Goods for gold: paid exactly when they have come, and never beyond their limit.
	static void Buy() {
		std::vector<const CSV::holiday_mall *> goods;
		for (auto &row : CSV::holiday_mall::ms_table)
			if (row.price_type() == PriceType::Gold && row.limit_num() > 0 && row.shop_id() > 700000)
				goods.push_back(&row);
		// Range leaves out its upper bound, so the index stays inside the list, which must not be
		// empty.
		auto &row = *goods[Random::Range(0, int(goods.size()))];
		int bought = FestivalModule::GetProductBeBuyTimes(row.shop_id(), row.id()), gold = Gold();
		if (bought >= row.limit_num()) return;
		bool isPaid = Purchase::Of(ShopType::HolidayMall, row.id())->Pay();
		// isPaid counts as 0 or 1 here and in the next check: a refused purchase must leave both
		// the count and the gold as they were.
		EXPECT_EQ(FestivalModule::GetProductBeBuyTimes(row.shop_id(), row.id()), bought + isPaid);
		EXPECT_EQ(Gold(), gold - isPaid * row.price());
	}
	static void Trade() {
		auto trades = FestivalTrade::Of(Trades);
		auto &trade = trades[Random::Range(0, int(trades.size()))];
		int made = trade.Made(), oil = Oil();
		bool isMade = trade.Make();
		EXPECT_EQ(trade.Made(), made + isMade);
		EXPECT_EQ(Oil(), oil - isMade * trade.Price()[0].count);
		// A negative limited_time sets no limit.
		if (trade.Row().limited_time() >= 0) EXPECT_LE(trade.Made(), trade.Row().limited_time());
	}
	static void Draw() {
		FestivalWheel wheel(Wheel);
		int times = Random::Range(0, 2) ? 1 : 10, tickets = wheel.Price(1)[0].Owned();
		size_t drawn = wheel.Draw(times).size();
		// A draw is all or nothing: with 7 tickets a draw of ten yields 0 and keeps all 7, while a
		// single draw yields 1 and leaves 6.
		EXPECT_EQ(drawn, tickets >= times ? size_t(times) : 0u);
		EXPECT_EQ(wheel.Price(1)[0].Owned(), tickets - int(drawn));
	}

	Game game;
};

} // namespace

TEST_F(RandomTrading, NothingIsTakenForNothing) {
	DateTime today{2026, 3, 2, 12};
	for (int step = 0; step < 400 && !HasFailure(); step++) {
		SCOPED_TRACE(step);
		// The values run from 0 to 11. Draws, trades and purchases get three each, the last by
		// default, and the other three bring a new day, oil or gold, so that the means do not
		// simply run out.
		switch (Random::Range(0, 12)) {
		case 0:
			today = DateTime::From(double(today.Seconds() + 86400));
			SetCalendar(today);
			FestivalModule::ClearTodayShop();
			break;
		case 1: DropModule::AddDropProp(PropType::FestivalItem, LampOil, 60, DropPropWay::其他); break;
		case 2: DropModule::AddDropProp(PropType::Gold, 1, 150, DropPropWay::其他); break;
		case 3:
		case 4:
		case 5: Draw(); break;
		case 6:
		case 7:
		case 8: Trade(); break;
		default: Buy();
		}
	}
	// Read before the restart, as these are the values that the resumed game has to show.
	int oil = Oil(), made = FestivalTrade::Of(Trades)[0].Made();
	SlotSave::End();
	Game::Save();
	game.Restart();
	// Without a resumed game the comparisons below would say nothing, so the test ends here on
	// failure.
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	EXPECT_EQ(Oil(), oil);
	EXPECT_EQ(FestivalTrade::Of(Trades)[0].Made(), made);
}

TEST_F(RandomTrading, ASecondGameSharesNoneOfIt) {
	SpringFestival::SpringFestivalData::Instance->kumquatData.Lv = 5;
	IslandAssassin::IslandAssassin::Instance->holidyTaskBook.AddExp(500);
	DropModule::AddDropProp(PropType::FestivalItem, LampOil, 60, DropPropWay::其他);
	// Asserted, because a trade that was never made would leave the count at 0 and the last check
	// below would prove nothing.
	ASSERT_TRUE(FestivalTrade::Of(Trades)[0].Make());
	game.Begin("settled");
	EXPECT_EQ(SpringFestival::SpringFestivalData::Instance->kumquatData.Lv, 0);
	EXPECT_EQ(IslandAssassin::IslandAssassin::Instance->holidyTaskBook.BookLv, 0);
	EXPECT_EQ(FestivalTrade::Of(Trades)[0].Made(), 0);
}
