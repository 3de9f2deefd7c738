// Money for a festival's goods that arrives late, to a closed screen or after a kill.

#include "engine/base/Random.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/shop/Goods.h"
#include "tables/holiday_mall.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

namespace {

struct Offer {
	int id;
	ItemKind item;
};
constexpr Offer Riddles{709134, {206, 709032}}, Tickets{709191, {505, 16017}};
constexpr int Each = 5;

class LatePayments : public Shopping {
protected:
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
	for (int step = 0; step < 8 && !HasFailure(); step++) {
		const Offer &offer = step % 2 ? Tickets : Riddles, &other = step % 2 ? Riddles : Tickets;
		bool isKilled = Random::Range(0, 2);
		const char *mishap = Mishaps[step / 2];
		SCOPED_TRACE(Format("{0}, {1}, killed: {2}", offer.id, mishap, int(isKilled)));
		int owned = Has(offer.item), bought = Bought(offer), others = Bought(other);
		Do(mishap);
		Do("open IslandAssassinMainPanel");
		EXPECT_TRUE(Purchase::Of(ShopType::HolidayMall, offer.id)->Pay());
		PayMoney();
		LoadPanel::ClosePanel("IslandAssassinMainPanel");
		if (isKilled) {
			Game::Pass(Random::Range(0, 4) / 60.0);
		} else {
			Do("wait 0.2");
			Do("later 61s");
			Do("wait 0.2");
		}
		Return();
		EXPECT_EQ(Has(offer.item), owned + Each);
		EXPECT_EQ(Bought(offer), bought + 1);
		EXPECT_EQ(Bought(other), others);
	}
}
