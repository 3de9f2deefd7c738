#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardGrandPrizePanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NewRecommendPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/offers/selling/Carousel.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/ui/Toast.h"
#include "tables/novice_benefits_def.h"
#include "tables/sales_package_def.h"
#include "tests/game/shop/offers/Customer.h"
#include "tests/game/ui/Looks.h"

namespace {

class OfferScreens : public Customer {
protected:
	void Offer(const std::string &what) { Online::Do("offer " + what), LogIn(); }
	static void OpenSalesPack(int id) {
		auto pack = std::make_shared<NewRecommendPack>(NewRecommendPack{.ID = id, .durationDays = 3});
		pack->StartRecommend();
		Open<NewRecommendPanel>()->Init(pack, {});
	}
	static NoviceBenefit::Pack Novice(int id) { return GameInfoData::Me->noviceBenefit->AddADPushShop(id); }
};

TEST_F(OfferScreens, RotateByTheClockAndAllOfThemCanBeDelivered) {
	EXPECT_FALSE(LogIn().Has("fixedRecommend"));
	Online::Do("offers on");
	EXPECT_FALSE(LogIn().Has("loginRecommend")) << "on the first day";
	std::set<std::string> seen;
	for (int turn = 0; turn < 5; turn++) {
		Later(Day + 8 * Hour);
		Json data = LogIn();
		for (const char *kind : {"recommend", "fixedRecommend", "loginRecommend"}) {
			seen.insert(kind + data[kind]["recommendPack"].Write());
			for (const Json &unit : data[kind]["recommendPack"].Elements()) {
				auto pack =
				    RecommendModule::ScreeningPurchasedRecommend(recommendPack{unit["type"].Int(), unit["id"].Int()});
				ASSERT_TRUE(pack) << unit.Write();
				EXPECT_TRUE(PurchaseDropModule::CanDeliver(pack->type, pack->id) && !OfferCard::IsAtLimit(*pack));
				EXPECT_TRUE(kind[0] != 'l' || OfferCard::CoverOf(*pack)) << unit.Write();
			}
		}
	}
	EXPECT_GE(seen.size(), 6);
	for (auto &row : CSV::novice_benefits_def::ms_table)
		EXPECT_TRUE(PurchaseDropModule::CanDeliver(row.item_type()[0], row.item_id()[0])) << row.id();
}

TEST_F(OfferScreens, TheFixedOneSellsEachPackOnceInItsPeriod) {
	Offer("fixed 13:11,13:13,8:1");
	Give(Items::Gold, 500);
	int gold = Count(Items::Gold);
	Show("FixedRecommendPanel");
	PurchaseDropModule::ToDrop(13, 12, 1, true);
	EXPECT_FALSE(IsOpen("ShowRewardPanel")) << "other goods are not its business";
	Do("until FixedRecommendPanel/Content");
	game.Pass(3);
	int timber = Count(Timber);
	for (int pack : {0, 1}) {
		Do(Format("tap FixedRecommendPanel/Content/Viewport/Content/{0}/Buy", pack));
		Do("tap FixedRecommendPanel/Content/ConfirmBuyPanel/True");
		Do("gone FixedRecommendPanel/Content");
		LoadPanel::ClosePanel("ShowRewardPanel");
		Do("until FixedRecommendPanel/Content");
	}
	EXPECT_EQ(Count(Items::Gold), gold - 120);
	EXPECT_EQ(Count(Timber), timber + 20);
	EXPECT_EQ(Online::Diamonds(), 960);
	Do("tap FixedRecommendPanel/Content/Ret");
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("FixedRecommendPanel"));

	PayFor(8, 1);
	for (const char *caption : {"已购买", "购买"}) {
		LogIn();
		Show("FixedRecommendPanel");
		for (int pack : {0, 1, 2})
			EXPECT_EQ(Read(Format("FixedRecommendPanel/Content/Viewport/Content/{0}/Buy/Text", pack)), caption);
		LoadPanel::ClosePanel("FixedRecommendPanel");
		Later(3 * Day);
	}
}

TEST_F(OfferScreens, CardsGoRoundAndTheTimedOneEndsWithItsLastPack) {
	Offer("timed 13:13,13:14");
	Show("RecommendPanel");
	auto cards = Canvas::Node()->Find<Carousel>("RecommendPanel/Content/Cards");
	Do("tap RecommendPanel/Content/Cards/Front");
	Do("tap RecommendPanel/Content/Cards/Front");
	game.Pass(1);
	EXPECT_EQ(cards->Front(), 1) << "a tap during a turn is ignored";
	for (const char *state : {"0", "1"}) {
		Do("drag RecommendPanel/Content/Cards/0/Detail/Desc RecommendPanel/Content/Cards/Front");
		game.Pass(1);
		Do("tap RecommendPanel/Content/Cards/0/Detail/Buy");
		Do("tap RecommendPanel/Content/ConfirmBuyPanel/True");
		LoadPanel::ClosePanel("ShowRewardPanel");
		EXPECT_EQ(Login().recommend.state, state);
		Do("until RecommendPanel/Content");
	}
	EXPECT_EQ(Online::Diamonds(), 900);
}

TEST_F(OfferScreens, BrokenOnesCloseAndChangeNothing) {
	Offer("login 13:999,77:1");
	Show("LoginRecommendPanel");
	EXPECT_FALSE(IsOpen("LoginRecommendPanel"));
	Offer("fixed 13:11");
	Login().fixedRecommend.startTime = "soon";
	Show("FixedRecommendPanel");
	EXPECT_FALSE(IsOpen("FixedRecommendPanel"));
	EXPECT_EQ(FileSaveData::Me->GProperty.recommend.lastFixedUpdateTime, "");
}

TEST_F(OfferScreens, EverySalesPackOpensAndEndsWithItsGoods) {
	for (auto &row : CSV::sales_package_def::ms_table) {
		OpenSalesPack(row.id());
		game.Pass(0.1);
		ASSERT_TRUE(IsOpen("NewRecommendPanel")) << row.id();
		EXPECT_TRUE(PurchaseDropModule::CanDeliver(row.mall_type()[0], row.mall_id()[0])) << row.id();
		PurchaseDropModule::ToDrop(row.mall_type()[0], row.mall_id()[0], 1, true);
		game.Pass(0.1);
		EXPECT_FALSE(IsOpen("NewRecommendPanel")) << row.id();
	}
}

TEST_F(OfferScreens, APushedPackHearsOnlyItsOwnGoods) {
	int bought = 0;
	Open<NoviceBenefitPushPanel>()->Init(Novice(45), [&] { bought++; });
	PurchaseDropModule::ToDrop(13, 12, 1, true);
	EXPECT_EQ(bought, 0);
	Do("tap NoviceBenefitPushPanel/Single/Buy");
	Do("tap SecondaryConfirmationPanel/True");
	EXPECT_EQ(bought, 1);
	EXPECT_TRUE(MonthCardManager::AcquisitionCardIsHave());
	EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel"));
}

TEST_F(OfferScreens, HolidayPacksAreSoldOnTheirDaysAndOnce) {
	Show("FeastsGiftPanel");
	Do("see FeastsGiftPanel/List/Viewport/Content/3");
	Do("tap FeastsGiftPanel/Right/Buy");
	Do("tap SmallHintPanel/True");
	Do("tap FeastsGiftPanel/Right/Buy");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(Count(Sardines), 3);
	Do("tap FeastsGiftPanel/Ret");
	Later(8 * Day);
	Show("FeastsGiftPanel");
	Do("see FeastsGiftPanel/Null");
}

TEST_F(OfferScreens, TiersAreGivenOnceAndOnlyAsFarAsTheServiceAgrees) {
	PayFor(14, 10);
	FileSaveData::Me->GSystem.accumulatedRecharge = 68;
	Show("AccumulatedRechargePanel");
	for (int tier : {3, 1, 1}) {
		Do(Format("tap AccumulatedRechargePanel/Viewport/Content/{0}/Buy", tier));
		LoadPanel::ClosePanel("ShowRewardPanel");
	}
	EXPECT_EQ(Count(Voucher), 10);
	EXPECT_EQ(FileSaveData::Me->GSystem.accumulatedRecharge, 30);

	PayFor(14, 12), PayFor(14, 10);
	LogIn();
	Canvas::Node()->Find<Button>("AccumulatedRechargePanel/Viewport/Content/5/Buy")->click();
	game.Pass(0.3);
	EXPECT_EQ(Count(Voucher), 130);
}

TEST_F(OfferScreens, ShelvesHaveTheirStockAndCostMoreToRefill) {
	auto &shelves = AccumulatedRechargeExchangeData::Present();
	Give(Voucher, 200);
	Show("AccumulatedRechargeExchangePanel");
	for (int i = 0; i < 4; i++) Do("tap AccumulatedRechargeExchangePanel/Viewport/Content/2/Buy");
	EXPECT_EQ(Count(Ticket), 3);
	for (int i = 0; i < 5; i++) Do("tap AccumulatedRechargeExchangePanel/Refill");
	EXPECT_EQ(Online::Diamonds(), 1000 - 3 * 50 - 100);
	EXPECT_EQ(shelves.ShopTodayInventory(2), 3);
	EXPECT_EQ(shelves.ShopAllInventory(2), 57);

	LoadPanel::ClosePanel("AccumulatedRechargeExchangePanel");
	for (int i = 0; i < 100 && !shelves.ShopTodayRecord.Contains("15"); i++) shelves.FillShelves();
	EXPECT_EQ(shelves.ShopTodayRecord.size(), 2 + 6 + 1);
	Show("AccumulatedRechargeExchangePanel");
	Do("tap AccumulatedRechargeExchangePanel/Featured/15/Buy");
	EXPECT_EQ(Count(Voucher), 200 - 15 - 120);
}

TEST_F(OfferScreens, AGiftCodeCountsOnce) {
	auto send = [&](const std::string &code) {
		LoadPanel::ClearPanel();
		Show("CDKPanel");
		Do("type CDKPanel/Code " + code);
		Do("tap CDKPanel/Exchange");
		return PlayingTest::Toast();
	};
	EXPECT_EQ(send("KELDMOOR"), Word(2585));
	Online::Do("spoil /exchange/CDKExchange garbage");
	EXPECT_EQ(send("00000000"), Word(2571));
	EXPECT_EQ(send("00000000"), Word(2585));
	send("keldmoorsardines");
	EXPECT_EQ(send("KELDMOORSARDINES"), Word(2586));
	EXPECT_EQ(Count(Sardines), 3);
	EXPECT_EQ(Count(Items::Diamond), 1030);
	EXPECT_EQ(Online::Diamonds(), 1030);
}

TEST_F(OfferScreens, ACompensationComesWithOneLoginAndIsGivenOnce) {
	Online::Do("compensation 100:11:2,100:11:3 Sorry");
	Json sent = LogIn()["reissue"];
	EXPECT_FALSE(LogIn().Has("reissue"));
	game.Restart();
	ReadSaved(*Login().reissueList.emplace_back(std::make_shared<reissueMsg>()), sent[0]);
	for (int twice = 0; twice < 2; twice++) {
		Show("CompensationHintPanel");
		LoadPanel::ClosePanel("CompensationHintPanel");
	}
	EXPECT_EQ(Count(Sardines), 0) << "nothing of a game stays behind";
	Do("resume");
	EXPECT_EQ(Count(Sardines), 5);
}

TEST_F(OfferScreens, AnExchangeIsGivenAfterItsDialogHasGone) {
	Open<CurrencyExchangePanel>()->Init(2);
	Do("type CurrencyExchangePanel/Count/Input* 30");
	Online::Do("spoil /pay/consumeGoods late 3");
	Do("tap CurrencyExchangePanel/True");
	LoadPanel::ClosePanel("CurrencyExchangePanel");
	game.Pass(4);
	EXPECT_EQ(Count({603, 15502}), 40);
	EXPECT_EQ(Online::Diamonds(), 980);
	Open<CurrencyExchangePanel>()->Init(2);
	EXPECT_EQ(CurrencyExchangePanel::Me->GetMaxNum(), 0);
	Later(7 * Day);
	Open<CurrencyExchangePanel>()->Init(2);
	EXPECT_EQ(CurrencyExchangePanel::Me->GetMaxNum(), 20);
}

class OfferLooks : public OfferScreens, public testing::WithParamInterface<int> {};

TEST_P(OfferLooks, EveryScreenIsInOrder) {
	UseScreen(1024, 768, GetParam());
	auto look = [](
	                const char *panel, std::string name, std::function<void()> fill = [] {}) {
		LookAt({panel, name.c_str(), fill, 0.7}, Format("offers-{0}-{1}", name, GetParam()));
	};
	PayFor(14, 10);
	Offer("login 8:2"), Offer("timed 13:13"), Offer("fixed 13:11,13:13,8:1");
	look("LoginRecommendPanel", "login");
	look("RecommendPanel", "timed");
	look("FixedRecommendPanel", "fixed");
	for (int id = 10; id <= 16; id++) look("NewRecommendPanel", Format("sales{0}", id), [id] { OpenSalesPack(id); });
	look("NoviceBenefitPushPanel", "push", [] { NoviceBenefitPushPanel::Me->Init(Novice(32), nullptr); });
	look("NoviceBenefitPushPanel", "vip", [] { NoviceBenefitPushPanel::Me->InitVIP(Novice(28), nullptr); });
	look("NoviceBenefitPushPanel", "pushes", [] { NoviceBenefit::PushMultipleGift({12, 13, 45}, nullptr); });
	look("CurrencyExchangePanel", "currency", [] { CurrencyExchangePanel::Me->Init(1); });
	look("MonthCardGrandPrizePanel", "grand", [] { MonthCardGrandPrizePanel::Me->Init(103, 11030); });
	Card().Raffle(nullptr);
	for (const char *panel :
	     {"NoviceBenefitShopPanel", "FeastsGiftPanel", "CDKPanel", "AccumulatedRechargePanel",
	      "AccumulatedRechargeExchangePanel", "TurntablePanel", "MonthCardExchangePanel", "MonthCardSkillPanel"})
		look(panel, panel);
}
INSTANTIATE_TEST_SUITE_P(Languages, OfferLooks, testing::Values(0, 2));

} // namespace
