/*
 * Plays through the service's three offers, the sales packs and the newcomers' packs as a player
 * sees them: when they open, what a purchase changes and when they go away. Offers are set at the
 * service and reach the game with a new login, while newcomers' packs are pushed by occasions such
 * as a lost fight or a death. A purchase goes from the Buy button through a question to payment,
 * if there is any, and then to a delivery that open panels listen to. What must last is checked
 * again after Kill or after the clock has moved on.
 */
#include "game/save/PlayerData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/shop/offers/NewRecommendPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/offers/selling/Carousel.h"
#include "game/units/HeroInfo.h"
#include "tables/gift_pack.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/offers/Customer.h"

namespace {

class OfferScreens : public Customer {
protected:
	/// It opens by itself.
	void Offer(const std::string &what) { Online::Do("offer " + what), StartAgain(), game.Pass(0.5); }
	// The first tap only brings up the question; the second agrees to it. Whether Pay must follow
	// depends on the goods.
	void Buy(const std::string &panel, const std::string &button) {
		Tap(panel + "/Content/" + button);
		Tap(panel + "/Content/ConfirmBuyPanel/True");
	}
};

/// What the three screens of the service's offers have in common.
struct Screen {
	// The word that sets the offer at the service, the name of its panel, and the path of a Buy
	// button below the panel's Content.
	const char *offer, *panel, *buy;
};
// GoogleTest finds this by argument-dependent lookup and uses it to name the kind in its messages
// instead of printing the bytes.
void PrintTo(const Screen &screen, std::ostream *to) { *to << screen.offer; }

class EachOffer : public OfferScreens, public testing::WithParamInterface<Screen> {
protected:
	const std::string panel = GetParam().panel;
	// Each kind sells the same goods, 8:1, so Baskets can count the purchases for all three.
	void SetUp() override { OfferScreens::SetUp(), Offer(Format("{0} 8:1", GetParam().offer)); }
	static int Baskets() { return PurchaseDropModule::GetBuyNum(ShopType::GiftPack, 1); }
};

TEST_P(EachOffer, SellsAfterAPaymentWasCalledOffOrFailed) {
	Buy(panel, GetParam().buy);
	Pay(false);
	ReturnTo(panel);
	Online::Do("spoil /pay/wxPay code 500");
	// The question is still open after the payment was called off, so True is tapped without going
	// through Buy again.
	Tap(panel + "/Content/ConfirmBuyPanel/True");
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	ReturnTo(panel);
	Tap(panel + "/Content/ConfirmBuyPanel/False");
	// Neither the cancelled payment nor the failed one may count, and the full way through Buy
	// must still work afterwards.
	EXPECT_EQ(Baskets(), 0);
	Buy(panel, GetParam().buy);
	Pay();
	EXPECT_EQ(Baskets(), 1);
	EXPECT_TRUE(IsOpen("ShowRewardPanel"));
}

TEST_P(EachOffer, HearsOnlyItsOwnGoodsAndGivesAFreePackOnce) {
	// These goods are not part of the offer, so their delivery must not make the panel show a
	// reward.
	PurchaseDropModule::ToDrop(ShopType::Recommended, 12, 1, true);
	EXPECT_FALSE(IsOpen("ShowRewardPanel"));
	ChangedRows free(CSV::gift_pack::ms_table, R"([{"id": 1, "pack_drop": 97910, "price": 0}])");
	// The panel is closed and shown again so that it takes up the changed price.
	LoadPanel::ClosePanel(panel);
	Show(panel.c_str());
	ReturnTo(panel);
	Buy(panel, GetParam().buy);
	// A price of 0 needs no Pay: agreeing to the question delivers at once, and 10 vouchers mean
	// one delivery.
	EXPECT_EQ(Baskets(), 1);
	EXPECT_EQ(Count(Voucher), 10);
}

TEST_P(EachOffer, KeepsOutOfSightWhileSomethingElseIsOpen) {
	Show("CDKPanel");
	// Only the Content is hidden and the panel itself stays, which lets it come back when the
	// other one closes.
	Do("gone " + panel + "/Content");
	Tap("CDKPanel/Ret");
	Do("see " + panel + "/Content");
}

INSTANTIATE_TEST_SUITE_P(Kinds, EachOffer,
                         testing::Values(Screen{"timed", "RecommendPanel", "Cards/0/Detail/Buy"},
                                         Screen{"fixed", "FixedRecommendPanel", "Viewport/Content/0/Buy"},
                                         Screen{"login", "LoginRecommendPanel", "Cards/0/Detail/Buy"}));

TEST_F(OfferScreens, TheFixedOneSellsEachPackOnceInItsPeriod) {
	Offer("fixed 13:11,13:13,8:1");
	Buy("FixedRecommendPanel", "Viewport/Content/0/Buy");
	EXPECT_EQ(Toast(), Word(Words::NotEnoughGold));
	Tap("FixedRecommendPanel/Content/ConfirmBuyPanel/False");
	// Brings the gold to exactly 120, whatever the player had before.
	Give(Items::Gold, 120 - Count(Items::Gold));
	for (int pack : {0, 1}) {
		ReturnTo("FixedRecommendPanel");
		Buy("FixedRecommendPanel", Format("Viewport/Content/{0}/Buy", pack));
	}
	PayFor(8, 1);
	// The first round follows the three purchases: after a restart each pack is marked as bought
	// and the screen stays closed. The second comes three days later, when the packs can be bought
	// again and the screen opens by itself.
	for (const char *caption : {"已购买", "购买"}) {
		Kill();
		game.Pass(1);
		bool isSoldOut = !IsOpen("FixedRecommendPanel");
		EXPECT_EQ(isSoldOut, caption == std::string("已购买")) << "opens by itself while there is something to buy";
		// The button still opens the screen when everything is sold, so the captions can be read
		// in both rounds.
		if (isSoldOut) Tap("MainPanel/UpRight/FixedRecommend"), game.Pass(1);
		for (int pack : {0, 1, 2})
			EXPECT_EQ(Read(Format("FixedRecommendPanel/Content/Viewport/Content/{0}/Buy/Text", pack)), caption);
		Later(3 * Day);
	}
}

TEST_F(OfferScreens, CardsGoRoundByArrowsAndLongDrags) {
	Offer("timed 13:11,13:13,13:14");
	const std::string path = "RecommendPanel/Content/Cards";
	auto cards = Canvas::Node()->Find<Carousel>(path);
	auto frontAfterDrag = [&](const char *from, const char *to) {
		Do(Format("drag {0}/{1} {0}/{2}", path, from, to));
		game.Pass(1);
		return cards->Front();
	};
	// One step back from card 0 leads to card 2 of three. If the second tap had counted as well,
	// card 1 would be in front.
	Tap(path + "/Front"), Tap(path + "/Front");
	game.Pass(1);
	EXPECT_EQ(cards->Front(), 2) << "a tap during a turn is ignored";
	// Dragging from the right-hand card to the middle goes on by one, from 2 round to 0. The last
	// drag, from the left, goes back to 2, and the short one between them moves nothing.
	EXPECT_EQ(frontAfterDrag("1", "0"), 0);
	EXPECT_EQ(frontAfterDrag("0/Detail/Desc", "0/Detail/Image"), 0) << "too short";
	EXPECT_EQ(frontAfterDrag("-1", "0"), 2);
}

TEST_F(OfferScreens, TheTimedOneEndsWithItsLastPack) {
	Offer("timed 13:13,13:14");
	for (const char *state : {"0", "1"}) {
		// Cards are named by their place and not by their pack: after each turn the same path,
		// Cards/0, leads to the other pack, so both get sold.
		Tap("RecommendPanel/Content/Cards/Next");
		game.Pass(0.6);
		Buy("RecommendPanel", "Cards/0/Detail/Buy");
		ReturnTo("RecommendPanel");
		EXPECT_EQ(Read("RecommendPanel/Content/Cards/0/Detail/Buy/Text"), "已购买");
		// The state stays 0 while one pack is left and becomes 1 with the last purchase, after
		// which the button is gone for good, even after a restart.
		EXPECT_EQ(Login().recommend.state, state);
	}
	Do("gone MainPanel/UpRight/Recommend");
	Kill();
	game.Pass(1);
	Do("gone RecommendPanel");
	Do("gone MainPanel/UpRight/Recommend");
}

TEST_F(OfferScreens, TheirButtonsWorkInANewGameToo) {
	Offer("timed 13:13");
	LoadPanel::ClosePanel("RecommendPanel");
	// Clearing the flag by hand puts the main screen in the state of a new game. The button must
	// open the panel all the same.
	MainPanel::Me->isShowRecommend = false;
	Tap("MainPanel/UpRight/Recommend");
	Do("see RecommendPanel/Content/Cards/0/Detail/Viewport/Content/Null");
}

TEST_F(OfferScreens, BrokenOnesCloseAndChangeNothing) {
	const std::string packs = R"("recommendPack":[{"type":13,"id":11}])";
	// The times in both offers cannot be read as times, although the pack in them is a real one.
	// The login offer is broken the other way round, by goods that cannot be found.
	Online::Do(R"(login fixedRecommend {"startTime":"soon","intervalTime":"long",)" + packs + "}");
	Online::Do(R"(login recommend {"recommendEndTime":"later","state":"0","cd":"x",)" + packs + "}");
	Offer("login 13:999,77:1");
	// Makes sure that the broken data has reached the game; otherwise the checks below would prove
	// nothing.
	EXPECT_EQ(Login().fixedRecommend.startTime, "soon");
	for (const char *offer : {"LoginRecommend", "FixedRecommend", "Recommend"}) {
		EXPECT_FALSE(IsOpen(Format("{0}Panel", offer).c_str())) << offer;
		Do(Format("gone MainPanel/UpRight/{0}", offer));
	}
	// Even when it is asked for directly, the panel must close itself again.
	Show("FixedRecommendPanel");
	EXPECT_FALSE(IsOpen("FixedRecommendPanel"));
	EXPECT_EQ(FileSaveData::Me->GProperty.recommend.lastFixedUpdateTime, "");
	EXPECT_EQ(Count(Items::Diamond), 1000);
}

TEST_F(OfferScreens, NoLoginBringsTheButtonOfTheFirstPayment) {
	Online::Do("login openFirstCharge true");
	StartAgain();
	// The flag is set and yet the button must stay away, so the flag alone does not decide it.
	EXPECT_TRUE(*FirstChargeData::isShow);
	Do("gone MainPanel/UpLeft/RightArray/FirstCharge");
}

// Sales packs

TEST_F(OfferScreens, WhatASalesPackHoldsLeadsToItsPlaceInTheMall) {
	TapSalesIcon(15);
	// This item opens its description and not the mall. The other one, tapped next, leads to the
	// page with the packages.
	Tap("NewRecommendPanel/Content/Special/1002/Viewport/Content/100|7|5");
	EXPECT_FALSE(IsOpen("ShopPanel"));
	Tap("PropInfoPanel/Ret");
	Tap("NewRecommendPanel/Content/Special/1002/Viewport/Content/1|10002|1");
	Do("see ShopPanel/Pages/Packages");
	LoadPanel::ClosePanel("ShopPanel");
	// Asked directly, GoToShop also reports whether it found a place, here the page for looks.
	EXPECT_TRUE(NewRecommendPanel::GoToShop({.type = PropType::HeadFrame, .id = 20}));
	Do("see ShopPanel/Pages/Looks");
}

TEST_F(OfferScreens, ASalesPackClosesWhenItsGoodsAreBoughtInTheMall) {
	TapSalesIcon(14);
	// The picture leads to the mall while the sales pack stays open behind it. The purchase there
	// has to close the pack but not the mall.
	Tap("NewRecommendPanel/Content/Special/1001/Image");
	Tap("ShopPanel/Pages/VIP/Buy");
	Tap("SmallHintPanel/True");
	Pay();
	EXPECT_TRUE(IsOpen("ShopPanel"));
	EXPECT_FALSE(IsOpen("NewRecommendPanel"));
}

// Newcomers' packs

TEST_F(OfferScreens, APushedPackHearsOnlyItsOwnGoods) {
	int bought = 0;
	Open<NoviceBenefitPushPanel>()->Init(Novice(45), [&] { bought++; });
	// A delivery of other goods must not call the callback. The pack's own purchase calls it
	// exactly once.
	PurchaseDropModule::ToDrop(ShopType::Recommended, 12, 1, true);
	EXPECT_EQ(bought, 0);
	Tap("NoviceBenefitPushPanel/Single/Buy");
	Tap("SecondaryConfirmationPanel/True");
	EXPECT_EQ(bought, 1);
}

/// The screen below offers the same pack, and has gone on to its next goods when this one hears of the delivery.
TEST_F(OfferScreens, TheLastOneOfAPackClosesItsScreen) {
	Tap("MainPanel/UpLeft/Hp");
	// Goods 2 can be bought three times. Each time the pushed panel has to close, also after the
	// third, when the screen below has already moved on to other goods.
	for (int bought = 1; bought <= 3; bought++) {
		Tap("MainAttribInfoPanel/Prop/Gift");
		Tap("NoviceBenefitPushPanel/Single/Buy");
		Tap("SecondaryConfirmationPanel/True");
		Pay();
		EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Package, 2), bought);
		EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel")) << bought;
		// Closes the reward and the payment notice until the gift button is free to be tapped
		// again.
		Do("until MainAttribInfoPanel/Prop/Gift 15 tapping ShowRewardPanel/Button PayStateHintPanel");
	}
}

TEST_F(OfferScreens, AListOfPacksSellsTheChosenOne) {
	NoviceBenefit::PushMultipleGift({12, 15}, nullptr);
	Tap("NoviceBenefitPushPanel/List/Viewport/Content/15/Buy");
	Tap("SecondaryConfirmationPanel/True");
	// Pack 15 of the list sells goods 14: the button goes by the pack's id, the purchase record by
	// that of the goods.
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Recommended, 14), 1);
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel"));
}

TEST_F(OfferScreens, NoPackComesUnaskedOverAStoryOrAWindow) {
	Show("HintPlotPanel");
	NovicePacks().PushTrigger_FailFight(1);
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel"));
	// An offer after a lost fight is not kept for later; it is only put on the newcomers' screen.
	// The one after a revival, further down, waits and opens when the window closes.
	EXPECT_TRUE(NovicePacks().NoviceBenefitShops.back()->IsShowAtShop) << "it waits behind the newcomers' button";
	LoadPanel::ClosePanel("HintPlotPanel");
	game.Pass(0.1);
	Show("HandymanDayBossPanel");
	NovicePacks().PushTrigger_Relive();
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel")) << "nor over another window";
	LoadPanel::ClosePanel("HandymanDayBossPanel");
	game.Pass(0.1);
	EXPECT_TRUE(IsOpen("NoviceBenefitPushPanel"));
}

TEST_F(OfferScreens, NoPackComesUnaskedBeyondTheFog) {
	game.Begin("beyond-the-fog");
	Tap("WorldMapPanel/Fog/4");
	Tap("OutMapListPanel/*/*/*/100002/GoBtn");
	Do("until OutMapMainPanel/RightUp 40");
	Do("wait 3");
	Do("listen");
	// Without a store no pack would open anyway, and the test would pass for the wrong reason.
	ASSERT_TRUE(ShopModule::HasStore());
	NovicePacks().PushTrigger_FailFight(1);
	game.Pass(1);
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel")) << "its food would wait at home";
	EXPECT_TRUE(NovicePacks().NoviceBenefitShops.back()->IsShowAtShop) << "and so does the pack";
}

TEST_F(OfferScreens, WhoBuysAPackOutThereKnowsThatItsFoodWaitsAtHome) {
	constexpr int Winter = 100000, ForTheHungry = 9, WaitsAtHome = 12320;
	// The reference changes the hero's real map, while beach is a plain int that keeps the old
	// one. The map is put back right after AskToBuy, so the text has to be chosen during that
	// call.
	int &map = PlayerData::GetHero()->MoveState.MapID, beach = std::exchange(map, Winter);
	NoviceBenefitPushPanel::AskToBuy(Novice(ForTheHungry), nullptr);
	map = beach;
	Do("see SecondaryConfirmationPanel/Desc " + Word(WaitsAtHome));
}

TEST_F(OfferScreens, TheDeathScreensButtonAlwaysOffersWhatItPromises) {
	// Five refusals in a row must not make the offer rarer, because the button on the death screen
	// has promised it. Each push has to open the panel, or the tap on Cancel would find nothing.
	for (int taps = 0; taps < 5; taps++) {
		NovicePacks().PushTrigger_NonRelive();
		Tap("NoviceBenefitPushPanel/Single/Cancel");
	}
	NovicePacks().PushTrigger_NonRelive();
	Tap("NoviceBenefitPushPanel/Single/Buy");
	Tap("SecondaryConfirmationPanel/True");
	Pay();
	EXPECT_TRUE(FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection);
}

TEST_F(OfferScreens, NewcomersSeeGoodsOnceThoughSeveralOccasionsBringThem) {
	PurchaseDropModule::SetExpendsShopInfo(ShopType::Function, 1009, 1); // so the first occasion, too, has the parcel
	for (int occasion : {1, 2, 7}) Novice(occasion);
	Show("NoviceBenefitShopPanel");
	// The goods that occasions 1, 2 and 7 share are listed under the first of them only.
	const Node &list = *Canvas::Node()->At("NoviceBenefitShopPanel/Viewport/Content");
	EXPECT_TRUE(list.Child("1"));
	for (const char *again : {"2", "7"}) EXPECT_FALSE(list.Child(again));
}

TEST_F(OfferScreens, APackFliesBackIntoTheButtonOfASalvagePool) {
	Tap("MainPanel/RightDown/Salvage");
	Do("listen");
	Tap("SalvagePanel/Pools/1");
	Tap("SalvagePanel/Page/Gift");
	Tap("NoviceBenefitPushPanel/Single/Ret");
	// The panel is caught on its way, 0.4 seconds after the tap. By then it must be within 100 of
	// the button, adding both directions, and 0.2 seconds later it must be closed.
	game.Pass(0.4);
	Vec3 way = Canvas::Node()->At("NoviceBenefitPushPanel/Single")->WorldPos() -
	           Canvas::Node()->At("SalvagePanel/Page/Gift")->WorldPos();
	EXPECT_LT(std::abs(way.x) + std::abs(way.y), 100);
	game.Pass(0.2);
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel"));
}

TEST_F(OfferScreens, PacksOfTheDayAreSoldAgainAtMidnight) {
	constexpr int Food = 9, Tins = 401, AtMost = 3;
	const std::string goods = Format("NoviceBenefitShopPanel/Viewport/Content/{0}/Name", Food);
	Novice(Food);
	Show("NoviceBenefitShopPanel");
	std::string first = Read(goods);
	// Recording three purchases for today uses up the tins, so the pack has to show other goods
	// when it is opened again.
	ActivityRecord::SetTodayShopBuyTimes(ShopType::Diamond, Tins, AtMost);
	LoadPanel::ClosePanel("NoviceBenefitShopPanel");
	Show("NoviceBenefitShopPanel");
	EXPECT_NE(Read(goods), first);
	// The screen stays open over midnight and must return to the first goods by itself.
	Later(Day);
	game.Pass(1);
	EXPECT_EQ(Read(goods), first);
}

} // namespace
