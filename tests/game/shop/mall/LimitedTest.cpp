// The weekly shop, the chest store and its wheel.

#include "game/modes/festivals/IslandAssassin.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/LimitShopV3Panel.h"
#include "game/shop/mall/limited/LimitStorePanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "tests/game/shop/mall/Shopping.h"

namespace {

class Limited : public Shopping {
protected:
	static LimitShopData &Offer() { return *NewLimitStoreData::newLimitStoreData_V3; }
	static NewLimitStoreData &Store() { return NewLimitStoreData::OfGame(); }
	// Opening the page asks the service for the offer; the wait leaves time for the answer.
	void VisitWeeklyShop() {
		Open<ShopPanel>()->Init(ShopPanel::Offers, ShopPanel::WeeklyShop, 0);
		Do("wait 0.2");
	}
	void BuyPage(int page) {
		Offer().OnClickBuy(page);
		PayMoney();
		Do("wait 0.2");
	}
};

/// The game begins on a Monday at nine.
TEST_F(Limited, FridayBringsNewPagesAndEveryOneCanBeBought) {
	// From Monday at nine to the midnight that begins Friday it is 3 days and 15 hours. A moment
	// of that has gone, so the text starts with 03, 14 and 59.
	EXPECT_THAT(Offer().GetUpdateTime(), testing::StartsWith("031459"));
	int stage = Offer().stage;
	for (int page = 1; page <= LimitShopData::Pages; page++) BuyPage(page);
	EXPECT_EQ(Store().purchasedIndexList.size(), 6u);
	// This is Thursday: the old offer still stands, and its first page must still count as bought.
	Do("later 3d");
	VisitWeeklyShop();
	EXPECT_TRUE(Offer().IsPurchased(1));

	for (const char *open : {"LimitShopV3Panel", "ShopPanel"}) LoadPanel::ClosePanel(open); // it would ask at midnight
	Do("later 1d");
	EXPECT_EQ(Offer().GetUpdateTime(), "");
	// The failed answer leaves the old stage in place, and its pages can no longer be bought: text
	// 3387 comes instead. The next visit gets a good answer and moves the stage on by one.
	Online::Do("spoil /pay/getLimitShopV3Info code 500");
	VisitWeeklyShop();
	EXPECT_EQ(Offer().stage, stage);
	Offer().OnClickBuy(1);
	ExpectText(3387);
	VisitWeeklyShop();
	EXPECT_EQ(Offer().stage, stage + 1);
	EXPECT_THAT(Offer().GetUpdateTime(), testing::StartsWith("0614"));
	for (int page = 1; page <= LimitShopData::Pages; page++) BuyPage(page);
	// Both stages are made up of the same twelve goods. Bought once in each, they all stand at 2.
	for (int id = 501; id <= 512; id++) EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Diamond, id), 2) << id;
	EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
}

TEST_F(Limited, AnOrderThatComesAfterFridayTakesNoNewPage) {
	Do("later 3d");
	// Paid on Thursday, but the answer is held back until the game has been killed and Friday has
	// come. The goods must still arrive, while page 2 of the new offer stays for sale.
	Online::Do("spoil /pay/wxPayQuery late 30");
	BuyPage(2);
	device.Kill();
	Do("later 1d");
	device.LogIn();
	device.Continue();
	Do("wait 6");
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Diamond, 502), 1);
	EXPECT_FALSE(Offer().IsPurchased(2));
}

TEST_F(Limited, WhatAPageHoldsLeadsToItsPlaceInTheMallOrIsListed) {
	const std::tuple<LimitShopData::Goods, std::string> cases[] = {{{4, 501}, "ShowRewardPanel/Title"},
	                                                               {{2, 1100}, "ShopPanel/Pages/Looks"}};
	for (const auto &[goods, place] : cases) {
		VisitWeeklyShop();
		// The page is replaced once the shop is open, so that the tap on its icon finds just the
		// goods of this case.
		Offer().goodsDic[1] = {goods};
		Do("tap [LimitShopV3Panel/List/Viewport/Content/1/Icon]");
		Do("tap [LimitShopV3Panel/Details/List/Viewport/Content/*]");
		Do("see " + place);
		LoadPanel::ClosePanel("ShowRewardPanel");
	}
}

TEST_F(Limited, APageIsSoldWhenOneOfItsGoodsIs) {
	Buy(ShopType::Function, 1001);
	// An empty page counts as sold. Otherwise one good that is bought up is enough, here 1001,
	// wherever it stands in the page, unless a package comes first: package 1 has not been bought,
	// so the page is for sale although 1001 follows it.
	const std::pair<std::vector<LimitShopData::Goods>, bool> cases[] = {
	    {{}, true},
	    {{{4, 501}, {2, 1000}}, false},
	    {{{4, 501}, {2, 1001}}, true},
	    {{{9, 1}, {2, 1001}}, false}, // a package decides at once
	    {{{4, 400}}, true},           // has no limit
	    {{{14, 10}}, true},
	};
	for (const auto &[goods, isSold] : cases) {
		Offer().goodsDic[1] = goods;
		// The empty page has no last element, and back() on an empty vector is undefined.
		EXPECT_EQ(Offer().IsPurchased(1), isSold) << goods.size() << " " << (goods.empty() ? 0 : goods.back().shopID);
	}
	EXPECT_FALSE(LimitShopV3Panel::GoToShop(ShopType::Diamond, 501));
	EXPECT_TRUE(LimitShopV3Panel::GoToShop(ShopType::Function, 1100));
	Do("until ShopPanel/Pages/Looks 0.1");
}

TEST_F(Limited, BadAnswersGrantNothingAndLeaveEveryScreenClosable) {
	for (const char *spoil : {"code 500", "garbage", "empty"}) {
		SCOPED_TRACE(spoil);
		for (const char *path : {"prePaylimitShopV3", "getRandomMultipleGiftPackInfo"})
			Online::Do(Format("spoil /pay/{0} {1}", path, spoil));
		VisitWeeklyShop();
		Do("tap " + Entry("LimitShopV3Panel/List", 1, "/Buy"));
		Confirm();
		Do("gone PracticePaymentPanel");
		// Only this spoil brings up a hint that has to be tapped away. The comparison needs a
		// std::string, as two plain literals would be compared by address.
		if (spoil == std::string("code 500")) Do("tap ShowHintInfoPanel/Button");
		Open<LimitStorePanel>();
		Do("wait 1.2");
		Do("see LimitStorePanel/LoadingPanel ..");
		Do("tap LimitStorePanel/Ret");
		Do("gone ShopPanel");
	}
	int stage = Offer().stage;
	// Text that cannot be read as an offer must leave the present one as it was.
	Offer().Init("no offer");
	EXPECT_EQ(Offer().stage, stage);
	// A multiple of 3 is none of 1, 2 and 5, so the order is not confirmed.
	EXPECT_FALSE(NewLimitStoreData::OrderConfirmed(ShopType::Chest, 2, "order",
	                                               Json::Object().Set("multiple", 3).Set("randomDiamonds", 1)));
	Store().BuyChest(2);
	EXPECT_EQ(Store().GetChestInventory(2), Store().GetChestLimitNum(2));
	ExpectDiamonds(1000);
}

TEST_F(Limited, EveryChestCanBeBoughtAndComesAgainNextWeek) {
	for (int chest = 2; chest <= 5; chest++) {
		Buy(ShopType::Chest, chest);
		EXPECT_EQ(Store().GetChestInventory(chest), 2);
		EXPECT_EQ(Store().GetChestDropIDNum(chest), 3);
	}
	EXPECT_EQ(System().RechargeAmount, 6 + 30 + 60 + Store().GetChestPrice(5));
	EXPECT_EQ(Store().NavigationOrder, 22);
	EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
	// The multiples go round: 0, for no purchase yet, leads to 1, then come 2 and 5, and after 5
	// it is 1 again.
	for (auto [multiple, next] : {std::pair(0, 1), {1, 2}, {2, 5}, {5, 1}})
		EXPECT_EQ(Store().GetNextMultiple(2, multiple), next);
	Do("later 7d");
	// The new week's inventory comes with the service's answer, so it has to be asked for and
	// awaited first.
	NewLimitStoreData::UpdateRequest();
	Do("wait 0.1");
	EXPECT_EQ(Store().GetChestInventory(2), 3);
}

TEST_F(Limited, WhatWasToldJustBeforeMidnightIsAskedAnewAfterIt) {
	// Monday at nine plus these four steps is Friday, 23:59:40. The answer fetched now is out of
	// date twenty seconds later, and the test does not ask again itself: the game has to do so
	// once the 30 seconds have taken it into Saturday.
	for (const char *rest : {"later 4d", "later 14h", "later 59m", "later 40s"}) Do(rest);
	NewLimitStoreData::UpdateRequest();
	Do("wait 0.1");
	EXPECT_FALSE(IslandAssassin::IslandAssassin::OpenHolidyAddition);
	Do("later 30s");
	Do("wait 1");
	EXPECT_TRUE(IslandAssassin::IslandAssassin::OpenHolidyAddition) << "it is Saturday";
}

TEST_F(Limited, TheWheelKeepsItsPromiseAndGivesWayToTheNext) {
	Buy(ShopType::Chest, 5);
	Buy(ShopType::Chest, 5);
	for (int slot : {0, 2, 5}) Store().SetChooseIndex(slot, 0);
	auto draw = [this] {
		NewLimitStoreData::Draw([](int) {});
		Do("wait 0.05");
	};
	// A draw that the service refuses must not be counted, so the twenty that follow make exactly
	// 20.
	Online::Do("spoil /pay/consumeNavigationLing code 500");
	draw();
	EXPECT_EQ(Store().GetDrawTimes(), 0);
	for (int i = 0; i < 20; i++) draw();
	EXPECT_EQ(Store().GetDrawTimes(), 20);
	// The prizes are drawn by chance, so only the least number is certain: one big prize within
	// twenty draws.
	EXPECT_GE(Store().DrawBigPrizeTimes(), 1);
	EXPECT_EQ(Store().NavigationOrder, 4);
	// Two weeks bring pool 2, and two more bring pool 1. After either change nothing can be drawn
	// at first.
	for (int next : {2, 1}) {
		Do("later 14d");
		Store().ResetByTime();
		EXPECT_EQ(Store().PrizePoolID, next);
		EXPECT_FALSE(Store().IsCanDraw());
	}
}

} // namespace
