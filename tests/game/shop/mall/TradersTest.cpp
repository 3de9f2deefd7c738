/*
 * Trades with the travelling merchants, partly through Merchant alone and partly by tapping
 * WalkerBusinessmanPanel, and buys a festival item. The number of trades lies in the fixture's
 * counts, keyed by row, and the merchant works on them through a pointer, as he does with the week
 * or month of the last refill. Tests fill a pool by writing to counts, and let a period pass by
 * lowering that week or month.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/traders/Merchant.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/tasks/ActivitiesModule.h"
#include "tables/time_limited_items_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

namespace {

constexpr ItemKind Biscuit{509, 10074}, Stone{509, 20011};

class Traders : public Shopping {
protected:
	Counts counts;
};

TEST_F(Traders, TheMerchantsPriceRisesBeyondHisPool) {
	int week = 0;
	// The first update brings week to the present. Lowering it later then looks like a new week.
	Merchant parrot{1009, &counts, nullptr, &week};
	parrot.UpdataShowBuyTimes();
	const auto &stone = *Merchant::Row::Get(31);
	Give(Biscuit, 12);
	Give({1, 10004}, 100);
	// At two biscuits each, twelve would do for six, but the pool holds five.
	EXPECT_EQ(parrot.MostAffordable(stone), 5) << "with biscuits for six";
	EXPECT_TRUE(parrot.Exchange(stone, 5));
	// Beyond the pool the answer stays at least one, even if the two biscuits left don't pay the
	// higher price. Exchange is what refuses.
	EXPECT_EQ(parrot.MostAffordable(stone), 1);
	// The pool belongs to the merchant: five trades of row 31 use it up for row 32 as well.
	EXPECT_TRUE(parrot.IsBeyondPool(*Merchant::Row::Get(32)));
	EXPECT_FALSE(parrot.Exchange(stone, 1)); // two biscuits would have done before
	week--;
	parrot.UpdataShowBuyTimes();
	EXPECT_TRUE(parrot.Exchange(stone, 1));
	EXPECT_EQ(Has(Stone), 6);
}

TEST_F(Traders, ADoubleTapTradesOnce) {
	Give(Biscuit, 20);
	Give({1, 10004}, 100);
	Open<WalkerBusinessmanPanel>()->Init("Parrot", {1009, &counts});
	Do("wait 0.5");
	// Works on the input itself, because the time between taps matters here. One tap lasts 0.15
	// seconds, so the second of a pair falls within the time in which it is taken for a slip.
	auto tap = [place = Canvas::ToScreen(Canvas::Node()->At("WalkerBusinessmanPanel/Detail/Exchange")->WorldPos())] {
		Input::Press(place);
		Game::Pass(0.05);
		Input::Release();
		Game::Pass(0.1);
	};
	tap(), tap();
	EXPECT_EQ(Has(Stone), 1);
	Do("wait 0.2");
	tap();
	EXPECT_EQ(Has(Stone), 2) << "he wants one more";
	Do("wait 1");
	for (int i = 0; i < 4; i++) tap();
	EXPECT_EQ(Has(Stone), 5) << "he trades often on purpose";
}

TEST_F(Traders, AnEmptyPoolIsToldOnceAndRefilledForDiamonds) {
	counts["31"] = 5;
	Give(Biscuit, 20);
	Give({1, 10004}, 100);
	Open<WalkerBusinessmanPanel>()->Init("Parrot", {1009, &counts});
	Do("tap WalkerBusinessmanPanel/Detail/Exchange");
	// The question is asked once. After a refusal the next tap trades at the higher price without
	// asking, and that trade isn't added to the count, which stays at five.
	Do("tap SmallHintPanel/False");
	EXPECT_EQ(Has(Stone), 0);
	Do("tap WalkerBusinessmanPanel/Detail/Exchange");
	EXPECT_EQ(Has(Stone), 1);
	EXPECT_EQ(counts["31"], 5);
	Do("tap WalkerBusinessmanPanel/Detail/Reset");
	Confirm();
	Do("see WalkerBusinessmanPanel/Detail/Limit 5/5");
	// Refilling costs 300 diamonds, and the trade before it none.
	ExpectDiamonds(700);
}

TEST_F(Traders, WhoHasTheCardIsOfferedTheDearerTradeInstead) {
	MonthCardManager::Deliver(10);
	// Seven trades are beyond the pool even for someone with the card.
	counts["31"] = 7;
	Give(Biscuit, 20);
	Give({1, 10004}, 100);
	Open<WalkerBusinessmanPanel>()->Init("Parrot", {1009, &counts});
	Do("tap WalkerBusinessmanPanel/Detail/Exchange");
	EXPECT_EQ(Has(Stone), 0);
	Confirm();
	EXPECT_EQ(Has(Stone), 1);
	// The dearer trade takes four biscuits instead of two.
	EXPECT_EQ(Has(Biscuit), 16);
}

TEST_F(Traders, APoolThatANewWeekHasFilledCostsNoDiamonds) {
	int week = TimeFormat::GetNowTimeStampWeeks();
	counts["31"] = 5;
	Open<WalkerBusinessmanPanel>()->Init("Parrot", {1009, &counts, nullptr, &week});
	Do("tap WalkerBusinessmanPanel/Detail/Reset");
	// The question was asked when the refill had a price. The week has to be checked again on the
	// answer, or he would pay for what is free by then.
	week--; // midnight passes while he is asked
	Confirm();
	Do("see WalkerBusinessmanPanel/Detail/Limit 5/5");
	ExpectDiamonds(1000);
}

TEST_F(Traders, AFlagPatternIsSoldOnce) {
	constexpr ItemKind Stamp{1, 10246};
	int month = 0;
	Merchant museum{1016, &counts, nullptr, nullptr, &month};
	museum.UpdataShowBuyTimes();
	const auto &anchor = *Merchant::Row::Get(710007);
	Give(Stamp, 30);
	EXPECT_TRUE(museum.Exchange(anchor, 1));
	EXPECT_EQ(Has(Stamp), 22);
	// A new month refills other pools, but this row stays sold out. The eight stamps are paid
	// once: 30 - 8 = 22.
	month--;
	museum.UpdataShowBuyTimes();
	EXPECT_EQ(museum.Left(anchor), 0);
	EXPECT_FALSE(museum.Exchange(anchor, 1));
	EXPECT_EQ(Has(Stamp), 22);
}

TEST_F(Traders, AFestivalsItemArrivesAlsoAfterItsDialogHasClosed) {
	std::string row =
	    R"([{"id": 1, "name": "Ticket", "res_id": 1, "dia_price": 100, "sell_limit": -1, "holiday_id": {0}}])";
	OnlyRows ticket(CSV::time_limited_items_def::ms_table, Format(row, ActivitiesModule::GetHappenHolidy()));
	Open<TimePropExchangePanel>()->Init(PropType::FestivalItem, 1, 2);
	// The answer comes two seconds late, after the dialog has gone, so the delivery must not
	// depend on the open panel.
	Online::Do("spoil /pay/consumeGoods late 2");
	Do("tap TimePropExchangePanel/True");
	LoadPanel::ClosePanel("TimePropExchangePanel");
	Do("wait 3");
	EXPECT_EQ(Has({PropType::FestivalItem, 1}), 2);
	ExpectDiamonds(800);
}

} // namespace
