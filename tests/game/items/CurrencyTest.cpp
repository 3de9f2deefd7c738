/*
 * Checks paying in the different currencies and looking up currency exchanges. DeleteCurrency
 * reports through a callback whether it could pay, and the tests compare that answer with what is
 * left of the gold and the tokens.
 */
#include "game/items/currency/CurrencyExchangeModule.h"
#include "game/items/currency/CurrencyMananger.h"
#include "tables/currency_exchange_def.h"
#include "tests/game/items/ItemWorld.h"

using CurrencyTest = ItemWorld;

TEST_F(CurrencyTest, PaysWithWhatThePlayerHas) {
	using enum CurrencyTypeEnum;
	// Each case starts with 10 gold and 3 tokens 505:7 and names what must remain. A price of 11
	// gold is refused and takes nothing, while 10 leaves 0.
	struct {
		CurrencyTypeEnum currency;
		int price;
		const char *answer;
		int gold, tokens;
	} cases[] = {{gold, 11, "no", 10, 3}, {gold, 10, "yes", 0, 3}, {prop, 4, "no", 10, 3},   {prop, 2, "yes", 10, 1},
	             {cash, 1, "no", 10, 3},  {free, 0, "no", 10, 3},  {diamond, 1, "no", 10, 3}};
	for (auto &c : cases) {
		Bag().clear();
		Put(505, 7, 3);
		hero->Gold = 10;
		// Stays "nothing" if the callback is never called.
		std::string answer = "nothing";
		CurrencyMananger::DeleteCurrency(c.currency, 7, c.price, [&](bool paid) { answer = paid ? "yes" : "no"; });
		EXPECT_EQ(answer, c.answer) << int(c.currency) << " " << c.price;
		EXPECT_EQ(hero->Gold, c.gold);
		EXPECT_EQ(BackpackModule::GetPropNum(505, 7), c.tokens);
	}
	EXPECT_TRUE(CurrencyMananger::CurrencyIsEnough(ad, 0, 5));
	// An empty callback is allowed, and the payment is made all the same.
	CurrencyMananger::DeleteCurrency(gold, 0, 3, {});
	EXPECT_EQ(hero->Gold, 7);
}

TEST_F(CurrencyTest, ExchangesAreFoundByWhatTheyGive) {
	OnlyRows exchanges(CSV::currency_exchange_def::ms_table, R"([
		{"id": 5, "material_type": 1, "material_id": 9, "limit_num": 3}, {"id": 6, "material_type": 1, "material_id": 9}])");
	// Both rows give 1:9 and the first is taken; 0 means that there is none.
	EXPECT_EQ(CurrencyExchangeModule::GetTabID(1, 9), 5);
	EXPECT_EQ(CurrencyExchangeModule::GetTabID(1, 8), 0);
	EXPECT_EQ(CurrencyExchangeModule::GetExchangeMaxTimes(5), 3);
	EXPECT_EQ(CurrencyExchangeModule::GetExchangeHadTimes(5), 0);
	PlayerData::Me->ThisFileShopInfo->CurrencyExchangeDic["5"] =
	    std::make_shared<CurrencyExchangeInfo>(CurrencyExchangeInfo{.BuyNum = 2});
	EXPECT_EQ(CurrencyExchangeModule::GetExchangeHadTimes(5), 2);
}
