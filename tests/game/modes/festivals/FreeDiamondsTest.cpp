/*
 * Claims free festival diamonds through the service and checks that goods pay out once a day and
 * not outside their own festival.
 */
#include "game/modes/festivals/FestivalModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/Goods.h"
#include "tables/holiday_mall.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"

#include <gtest/gtest.h>

TEST(FestivalGifts, DiamondsComeFromTheServiceOnceADay) {
	constexpr int Greeting = 709131, Shop = 709031, OfSummer = 709141;
	Game game;
	game.Begin("settled");
	// Both rows grant five diamonds, so from the 10 at login a wrongly accepted second claim would
	// show as 20 instead of 15.
	ChangedRows gifts(CSV::holiday_mall::ms_table, R"([
		{"id": 709131, "item_type": [200], "item_id": [200], "item_quantity": [5]},
		{"id": 709141, "item_type": [200], "item_id": [200], "item_quantity": [5]}])");
	Online::LogIn(game, 10);
	auto claim = [&](int goods) {
		ServicesDataMethod::GetFreeProductIDiamonds(ShopType::HolidayMall, goods);
		// Gives the request time to be answered before the balance is read.
		game.Pass(0.5);
	};
	claim(Greeting);
	EXPECT_EQ(Online::Diamonds(), 15);
	EXPECT_EQ(FestivalModule::GetProductBeBuyTimes(Shop, Greeting), 1);
	claim(Greeting);
	claim(OfSummer);
	EXPECT_EQ(Online::Diamonds(), 15) << "taken today, and of another festival";
}
