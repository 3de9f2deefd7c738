// Money for a festival's goods that arrives late, to a closed screen or after a kill, and diamonds that come too late.

#include "engine/base/Random.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/shop/Goods.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "tables/Daily_buff_def.h"
#include "tables/holiday_mall.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

#include <algorithm>

namespace {

struct Offer {
	int id;
	ItemKind item;
};
constexpr Offer Riddles{709134, {206, 709032}}, Tickets{709191, {505, 16017}};
// How many items one purchase brings; the buy count rises by 1 for the same purchase.
constexpr int Each = 5;

class LatePayments : public Shopping {
protected:
	// The two offers keep their counts in different places, the tickets in the assassin's own mall
	// and the riddles under shop 709031, so a purchase booked to the wrong shop shows up in the
	// other offer's count.
	static int Bought(const Offer &offer) {
		return offer.id == Tickets.id ? IslandAssassin::IslandAssassin::Instance->CurrencyMall.GetBuyNum(offer.id)
		                              : FestivalModule::GetProductBeBuyTimes(709031, offer.id);
	}
};

} // namespace

TEST_F(LatePayments, BringTheirGoodsOnceAndCountForTheirOwnShop) {
	ChangedRows forMoney(CSV::holiday_mall::ms_table, R"([{"id": 709134, "price_type": 0, "price": 6},
		{"id": 709191, "price_type": 0, "price": 6}])");
	constexpr const char *Mishaps[] = {"wait 0", "host Pay late", "host Pay twice",
	                                   "service spoil /pay/wxPayQuery late 20"};
	// The parity of the step picks the offer and step / 2 the mishap, so four mishaps meet both
	// offers in eight steps: step 5 is "Pay twice" with the tickets. The steps share one game, so
	// the loop stops at the first failure.
	for (int step = 0; step < 8 && !HasFailure(); step++) {
		const Offer &offer = step % 2 ? Tickets : Riddles, &other = step % 2 ? Riddles : Tickets;
		bool isKilled = Random::Range(0, 2);
		const char *mishap = Mishaps[step / 2];
		SCOPED_TRACE(Format("{0}, {1}, killed: {2}", offer.id, mishap, int(isKilled)));
		// Taken before the mishap is set up, since goods of earlier steps are still owned and
		// counted.
		int owned = Has(offer.item), bought = Bought(offer), others = Bought(other);
		Do(mishap);
		Do("open IslandAssassinMainPanel");
		EXPECT_TRUE(Purchase::Of(ShopType::HolidayMall, offer.id)->Pay());
		PayMoney();
		LoadPanel::ClosePanel("IslandAssassinMainPanel");
		if (isKilled) {
			// The upper bound is exclusive, so the game runs on for 0 to 3 sixtieths of a second
			// before it is left, and the payment can be cut off at different points.
			Game::Pass(Random::Range(0, 4) / 60.0);
		} else {
			Do("wait 0.2");
			Do("later 61s");
			Do("wait 0.2");
		}
		Return();
		// One portion is expected under "Pay twice" as well: a repeated payment must not deliver
		// again.
		EXPECT_EQ(Has(offer.item), owned + Each);
		EXPECT_EQ(Bought(offer), bought + 1);
		EXPECT_EQ(Bought(other), others);
	}
}

TEST_F(LatePayments, CostNothingWhenTheirDayIsOver) {
	constexpr int TideShell = 709041;
	// The cases run in this order on one calendar. Each ends with a day passing, which counts
	// towards the next date: 31 May, that day and 19 more give 20 June.
	const struct {
		const char *what;
		int days; ///< after the last one
		std::function<void()> pay;
	} cases[] = {
	    {"new tasks for the assassin's pass", 0,
	     [this] {
		     Do("open IslandAssassinMainPanel");
		     Do("tap IslandAssassinMainPanel/Tag/2");
		     Do("tap IslandAssassinMainPanel/LevelPass/Tasks");
		     Do("tap IslandAssassinMainPanel/LevelPass/Book/Reset");
		     Confirm();
	     }},
	    {"goods of spring, on 31 May", 89, [] { EXPECT_TRUE(Purchase::Of(ShopType::HolidayMall, Riddles.id)->Pay()); }},
	    {"another tree, on 20 June", 19,
	     [this] {
		     SpringFestival::SpringFestivalData::Instance->kumquatData.Lv = 1;
		     Do("open KumquatPanel");
		     Do("tap KumquatPanel/Reset");
		     Confirm();
	     }},
	    {"a coin of summer, on 31 August", 71,
	     [this] {
		     Open<TimePropExchangePanel>()->Init(PropType::FestivalItem, TideShell, 1);
		     Do("tap TimePropExchangePanel/True");
	     }},
	};
	for (auto &[what, days, pay] : cases) {
		SCOPED_TRACE(what);
		if (days) Do(Format("later {0}d", days));
		LoadPanel::ClearPanel();
		// The answer is held back so that the payment is still pending when the date changes
		// below.
		Do("service spoil /pay/consumeGoods late 5");
		pay();
		Do("wait 0.2");
		EXPECT_TRUE(LoadPanel::PanelIsActive("LoadingPanel")) << "it is being paid";
		Do("later 1d");
		// Longer than the delay of 5, so the late answer has come before the diamonds are counted.
		Do("wait 6");
		// The sum is the same for all cases, so a charge in an earlier one could not go unnoticed
		// later.
		ExpectDiamonds(1000);
	}
}

TEST_F(LatePayments, CostNothingForLuckThatHeHasByThen) {
	auto &luck = *DailyBuff::DailyBuffModule::Instance;
	// The first buff priced at 30 will do; the table must have one, as the result of the search is
	// dereferenced at once.
	int id = std::ranges::find(CSV::Daily_buff_def::ms_table, 30, &CSV::Daily_buff_def::price)->id();
	luck.offered = {id};
	Do("open DailyBuffSelectPanel");
	Do("tap DailyBuffSelectPanel/Cards/1");
	Do("service spoil /pay/consumeGoods late 5");
	Do("tap DailyBuffSelectPanel/Receive");
	// He gains the same buff by another way while the payment for it is pending, so the late
	// answer finds nothing left to sell.
	EXPECT_TRUE(luck.AddBuff(id));
	Do("wait 6");
	ExpectDiamonds(1000);
}
