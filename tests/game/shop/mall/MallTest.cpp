/*
 * Plays the mall as a player would: opens a page, taps, agrees and pays, then compares what he
 * owns and what the shop has counted with what was due. The fixture adds short ways to a page, its
 * taps and its listed entries to those of Shopping. Where a price or a limit matters, the table
 * rows are replaced by an object that lives as long as the test. The service's answers take a
 * moment, so a wait stands between an action and the look at its result. The last tests do without
 * the fixture, because they need a game with no service behind it or a device of another make.
 */
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/DeadPanel.h"
#include "game/items/ItemLimits.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/HeroInfo.h"
#include "tables/small_mall.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_package_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

using ShopRecords::Account;
using ShopRecords::GameShop;

namespace {

// The sub-tabs of the diamond shop, as Visit hands them to the panel.
constexpr int DayList = 1, WeekList = 2, NormalList = 3, CaveChests = 4;

class Mall : public Shopping {
protected:
	static void Visit(int tab, int subTab, int goods = 0) { Open<ShopPanel>()->Init(tab, subTab, goods); }
	void Tap(const std::string &path) { Do("tap ShopPanel/Pages/" + path); }
	static ShopData &Shops() { return *GameInfoData::Me->shopData; }
	// Entries carry the id of their goods as their name, so the result gives the ids in the order
	// of display. The names are copied, which lets a list taken before a refresh be compared with
	// the one after it. The mall must be open.
	static std::vector<std::string> Listed(const std::string &page) {
		std::vector<std::string> ids;
		for (const NodeRef &entry : ShopPanel::Me->node->At("Pages/" + page + "/List/Viewport/Content")->Children())
			ids.push_back(entry->name);
		return ids;
	}
};

TEST_F(Mall, TheDayShopHasItsGiftAndEightOthers) {
	Visit(ShopPanel::DiamondShop, DayList);
	// Nine are the gift, goods 200, and eight others; the week's list is as long.
	for (auto *list : {&Shops().DayShops, &Shops().WeekShops}) EXPECT_EQ(list->size(), 9u);
	EXPECT_THAT(Listed("Goods"), testing::Contains("200"));
	Do("until " + Entry("ShopPanel/Pages/Goods/List", 200, "/RedPoint") + " 0.1");
	Do("until ShopPanel/SubTabs/2/RedPoint 0.1");

	Visit(ShopPanel::DiamondShop, DayList, 200);
	Do("gone ShopPanel/SubTabs/1/RedPoint"); // it has been looked at
	Tap("Goods/Counter/Buy");
	Confirm();
	// The gift can be had once a day. The second tap therefore brings text 2124 and no question,
	// and on the next day the limit reads 1/1 again.
	Tap("Goods/Counter/Buy");
	ExpectText(2124);
	Do("tap ShopPanel/Ret");
	Do("later 1d");
	Do("wait 20"); // an hour of the world, whose clock empties the day's counts
	Visit(ShopPanel::DiamondShop, DayList, 200);
	Do("see ShopPanel/Pages/Goods/Counter/Limit 1/1");
}

TEST_F(Mall, MidnightLeavesTheChosenCountAndItsGoodsCountAsSeen) {
	Visit(ShopPanel::DiamondShop, NormalList);
	Tap("Goods/Counter/Count/Add");
	// Midnight passes while the page is open. The count of 2 that the player has chosen must
	// outlast it, and the new day must be noted as seen without another visit.
	Do("later 1d");
	Do("wait 1");
	EXPECT_EQ(ShopPanel::Me->node->Find<CountControl>("Pages/Goods/Counter/Count")->Count(), 2);
	EXPECT_EQ(GameShop().LookShopDay, TimeFormat::GetNowDay());
}

TEST_F(Mall, TheLargestCountCanBeReadWhole) {
	Visit(ShopPanel::DiamondShop, DayList, 200);
	NodeRef count = ShopPanel::Me->node->At("Pages/Goods/Counter/Count");
	count->Get<CountControl>()->Set(1'000'000);
	// The text has to be laid out before it can be measured.
	Do("wait 0.1");
	EXPECT_TRUE(count->Find<Text>("InputField/Text")->Fits());
}

TEST_F(Mall, FragmentsForWhichThereIsNoRoomAreNotSold) {
	constexpr int Fragments = 1004, WithHelper = 1010;
	constexpr ItemKind Instruments{PropType::ChestFragment, 704003}, Tools{PropType::ChestFragment, 704001};
	// The parcel holds five. With 498 in the bag it would make 503, which is refused and costs
	// nothing; with 495 it makes exactly 500, and 30 diamonds are taken.
	Give(Instruments, 498);
	EXPECT_FALSE(Purchase::Of(ShopType::SmallMall, Fragments)->Pay());
	ExpectDiamonds(1000);
	BackpackModule::DeleteProp(Instruments, 3);
	Buy(ShopType::SmallMall, Fragments);
	EXPECT_EQ(Has(Instruments), 500);
	ExpectDiamonds(970);

	constexpr int ToolsByFive = 1002;
	Give(Tools, 488);
	// The most is never given as less than 1, even when he cannot pay at all. With vouchers it is
	// the room that decides: from 488, two parcels of five make 498, and a third would make 503.
	EXPECT_EQ(Purchase::Of(ShopType::SmallMall, ToolsByFive)->MostAffordable(4), 1) << "without vouchers";
	Give({PropType::Token, 16003}, 100);
	EXPECT_EQ(Purchase::Of(ShopType::SmallMall, ToolsByFive)->MostAffordable(4), 2);
	// The tools now stand at 500, so there is no room for any more.
	Give(Tools, 12);
	Buy(ShopType::SmallMall, WithHelper);
	EXPECT_EQ(Has({PropType::Handyman, 10010}), 1) << "he comes, whatever else is in the parcel";
}

TEST_F(Mall, ALookThatCameInAParcelIsNotSoldOnceMore) {
	constexpr int KeepersParcel = 4, Cloak = 3;
	// The stock is worked out anew at each call, since the parcel changes it in between.
	auto isCloakOut = [] { return Stock::Of(*Goods::Find(ShopType::Appearance, Cloak)).IsOut(); };
	EXPECT_FALSE(isCloakOut());
	Buy(ShopType::Package, KeepersParcel);
	EXPECT_TRUE(isCloakOut());
	// The parcel can still be asked for, but as he owns its look, text 2548 now stands in the
	// question.
	EXPECT_THAT(Purchase::Of(ShopType::Package, KeepersParcel)->Question(), testing::HasSubstr(Word(2548)));
}

TEST_F(Mall, OnAnExpeditionFoodIsKnownToWaitAtHomeBeforeItIsPaid) {
	constexpr int Sardines = 401, Draught = 400, Winter = 100000;
	auto waits = [](int goods) { return Purchase::Of(ShopType::Diamond, goods)->Question().ends_with(Word(12320)); };
	EXPECT_FALSE(waits(Sardines));
	// Being on the winter map is all it takes: the note comes at the end of the question for food,
	// and not for the draught.
	PlayerData::GetHero()->MoveState.MapID = Winter;
	EXPECT_TRUE(waits(Sardines));
	EXPECT_FALSE(waits(Draught)) << "he can get up there with it";
}

TEST_F(Mall, WhoGetsUpUnharmedIsToldThatHeNeedsNoDraught) {
	constexpr int Sardines = 401, Draught = 400;
	auto isNeedless = [](int goods) {
		return Purchase::Of(ShopType::Diamond, goods)->Question().ends_with(Word(ItemLimits::NeedsNoDraught));
	};
	EXPECT_FALSE(isNeedless(Draught));
	// The right is set directly in the account, as only the question is of interest here. It must
	// change for the draught and stay as it was for the food.
	Account().functionAccess.NondestructiveResurrection = true;
	EXPECT_TRUE(isNeedless(Draught));
	EXPECT_FALSE(isNeedless(Sardines));
}

TEST_F(Mall, RefreshesCostMoreEachTime) {
	// The first refresh is free. After that the price rises by 50 with every third one and stays
	// at 600: with 3 made it is 50, with 4 it is 100, with 33 it is 11 times 50, and with 34 it
	// has reached the top.
	for (auto [times, price] : {std::pair(0, 0), {1, 50}, {3, 50}, {4, 100}, {33, 550}, {34, 600}, {100, 600}})
		EXPECT_EQ(ShopData::GetRefreshPrice(times), price);
	int refreshed = 0;
	// The count goes up only when the shop calls back, so a refresh that failed or could not be
	// paid for leaves it alone.
	auto refresh = [&](auto how) {
		how([&] { refreshed++; });
		Do("wait 0.1");
	};
	// Day and week count apart: the day's first is free and its second costs 50, while the week's
	// first is free again. That leaves 950.
	for (auto how :
	     {ShopData::ResetDayShopByDiamond, ShopData::ResetDayShopByDiamond, ShopData::ResetWeekShopByDiamond})
		refresh(how);
	ExpectDiamonds(950);
	Online::Do("spoil /pay/consumeGoods code 500");
	refresh(ShopData::ResetWeekShopByDiamond);
	// The day's third refresh costs 50, so he is one diamond short and is led to the page for
	// topping up.
	Do("diamonds 49");
	refresh(ShopData::ResetDayShopByDiamond);
	Do("until ShopPanel/Pages/TopUp 0.1");
	EXPECT_EQ(refreshed, 3);
	EXPECT_EQ(std::pair(Shops().DayShopUpdateTimes, Shops().WeekShopUpdateTimes), std::pair(2, 1));
}

TEST_F(Mall, TheRefreshButtonBringsOtherGoods) {
	for (auto [list, left] : {std::pair(DayList, 980), {WeekList, 940}}) {
		Visit(ShopPanel::DiamondShop, list);
		// Taken before the tap, for the list on the page is about to be replaced.
		auto before = Listed("Goods");
		Tap("Goods/Refresh");
		Do("tap " + Entry("AdFunctionPanel/Scroll View", "diamond", "/Go"));
		EXPECT_NE(Listed("Goods"), before);
		ExpectDiamonds(left);
	}
}

TEST_F(Mall, OtherGoodsAreReallyOthersAndNotSoldOut) {
	PlayerData::GetHero()->Gold = 100000;
	// Buys until nothing is left, so it ends only for goods with a limit. The gold set above has
	// to last for all of these purchases.
	auto sellOut = [this](int id) {
		while (!Stock::Of(*Goods::Find(ShopType::Diamond, id)).IsOut()) Buy(ShopType::Diamond, id);
	};
	auto isListed = [](int id) {
		return std::ranges::any_of(Shops().DayShops, [id](auto &shop) { return shop->ShopID == id; });
	};
	std::vector<int> listed, others;
	// Splits the day's goods that may be shown, without the gift, into those on the list and those
	// waiting.
	for (auto &row : CSV::system_mall_diamond_def::ms_table)
		if (row.goods_type() == ShopData::Day && row.is_disp() == 1 && row.id() != 200)
			(isListed(row.id()) ? listed : others).push_back(row.id());
	ASSERT_FALSE(others.empty());

	sellOut(listed[0]);
	// Called directly, this brings the change without a price. All the waiting goods must come in;
	// the one sold out stays away, and the list is filled up to nine with goods that were there
	// before.
	ShopData::BringOthers(ShopData::Day);
	for (int id : others) EXPECT_TRUE(isListed(id)) << id;
	EXPECT_FALSE(isListed(listed[0])) << "he has bought all of it";
	EXPECT_EQ(Shops().DayShops.size(), 9u);

	// Once those that dropped out are sold out too, nothing is left outside the list that could
	// take a place on it. The button must then say so before it offers a way to pay.
	for (int id : listed)
		if (!isListed(id)) sellOut(id);
	Visit(ShopPanel::DiamondShop, DayList);
	Tap("Goods/Refresh");
	ExpectText(11080);
	EXPECT_FALSE(LoadPanel::PanelIsActive("AdFunctionPanel")) << "there is nothing to pay for";
}

TEST_F(Mall, WhatMidnightRefreshesCostsNothingAnyMore) {
	for (auto [list, later] : {std::pair(DayList, "later 1d"), {WeekList, "later 7d"}}) {
		Visit(ShopPanel::DiamondShop, list);
		Tap("Goods/Refresh");
		// Midnight comes while the choice of payment is still open. It has brought new goods by
		// itself, so the tap that follows must close the panel and take nothing.
		Do(later);
		Do("tap " + Entry("AdFunctionPanel/Scroll View", "diamond", "/Go"));
		EXPECT_FALSE(LoadPanel::PanelIsActive("AdFunctionPanel"));
		ExpectDiamonds(1000);
	}
}

TEST_F(Mall, SomeRightsCostGoldBeforeTheyCanBeBought) {
	Visit(ShopPanel::Functions, 1, 1003);
	// One gold short of the 500 asked. The old amount is kept to be put back afterwards.
	int gold = std::exchange(PlayerData::GetHero()->Gold, 499);
	Tap("Goods/Counter/Buy");
	Confirm();
	EXPECT_THAT(Account().BuyAccessList, testing::IsEmpty());
	PlayerData::GetHero()->Gold = gold;
	// The first round pays the gold, the second orders the right itself for money. The gold must
	// have been taken only once.
	for (int tap = 0; tap < 2; tap++) {
		Tap("Goods/Counter/Buy");
		Confirm();
	}
	PayMoney();
	Do("wait 0.2");
	EXPECT_EQ(Has(Items::Gold), gold - 500);
	EXPECT_GT(Account().functionAccess.SleepPara, 0);

	// The right itself is still in the account while the list of purchases is empty, so the shop
	// has to look at the right to know that there is nothing to sell.
	Account().BuyAccessList.clear(); // as on another device, where the goods have come back
	LoadPanel::ClearPanel();
	Visit(ShopPanel::Functions, 1, 1003);
	Tap("Goods/Counter/Buy");
	EXPECT_FALSE(LoadPanel::PanelIsActive("SmallHintPanel")) << "there is nothing left to buy";
	ExpectText(Words::BoughtAll);
}

TEST_F(Mall, TheMostIsWhatHisMoneyBuys) {
	// A million at 4295 comes to 4,295,000,000, just above the 4,294,967,296 of 32 bits. A sum cut
	// to that size would be 32,704 and look cheap.
	ChangedRows rows(
	    CSV::system_mall_diamond_def::ms_table,
	    R"([{"id": 101, "limit_type": -1, "limit_times": -1, "price": 4295}, {"id": 400, "price_type": 0}])");
	ChangedRows wares(CSV::small_mall::ms_table, R"([{"id": 2010, "price": 3000}])");
	EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 101, 1'000'000)->IsAffordable()) << "more than 32 bits";
	Visit(ShopPanel::DiamondShop, CaveChests);
	// 12890 gold buys three at 4295, which is 12885. With no gold the control still shows 1, and
	// the tap on the button then tells him what he lacks.
	for (auto [gold, most] : {std::pair(12890, 3), {0, 1}}) {
		PlayerData::GetHero()->Gold = gold;
		Tap("Chests/101/Count/Max");
		EXPECT_EQ(ShopPanel::Me->node->Find<CountControl>("Pages/Chests/101/Count")->Count(), most);
	}
	Tap("Chests/101/Buy");
	ExpectText(Words::NotEnoughGold);
	Visit(ShopPanel::DiamondShop, NormalList, 400);
	Do("gone ShopPanel/Pages/Goods/Counter/Count");
	// Goods of this kind of price are sold singly: five asked for become one, and the page shows
	// no control for the count.
	EXPECT_EQ(Purchase::Of(ShopType::Diamond, 400, 5)->count, 1);
	Do("tap ShopPanel/Ret");
	Open<SmallShopPanel>()->Init(SmallShopType::伙伴商店);
	Do("tap SmallShopPanel/Listed/Counter/Count/Max");
	Do("tap SmallShopPanel/Listed/Counter/Buy");
	ExpectText(Words::NotEnoughGold);
	Do("gone SmallHintPanel");
}

TEST_F(Mall, WhoHasSpentHisMoneyBeforeHeAgreesIsToldSo) {
	ChangedRows rows(CSV::system_mall_diamond_def::ms_table, R"([{"id": 101, "price": 10}])");
	Purchase::Of(ShopType::Diamond, 101)->Ask();
	// He could pay when he was asked. The gold goes while the question is open, so it has to be
	// checked again when he agrees.
	PlayerData::GetHero()->Gold = 0;
	Confirm();
	ExpectText(Words::NotEnoughGold);
}

TEST_F(Mall, MoreThanAMillionAtOnceArriveWhole) {
	for (ItemKind item : {Items::Gold, ItemKind{PropType::Material, 10002}}) {
		Give(item, 50);
		int before = Has(item);
		// The amount is no round million, so anything cut off at a million, or a rest left behind,
		// would show.
		Give(item, 1'000'020);
		EXPECT_EQ(Has(item), before + 1'000'020);
	}
}

TEST_F(Mall, PackagesStandInTheirOrder) {
	OnlyRows rows(CSV::system_mall_package_def::ms_table, R"([
		{"id": 1, "name": "sold out", "res_id": 1, "price": 6, "limit_buy_times": 0, "sell_out_type": 1},
		{"id": 2, "name": "gone", "res_id": 1, "price": 6, "limit_buy_times": 0},
		{"id": 3, "name": "plain", "res_id": 1, "price": 6, "limit_buy_times": -1, "bkg_res": 1},
		{"id": 4, "name": "pinned", "res_id": 1, "price": 6, "limit_buy_times": 1, "is_top": 1},
		{"id": 5, "name": "out of season", "res_id": 1, "price": 6, "limit_buy_times": 1, "show_type": 1, "show_type_para": 99},
		{"id": 6, "name": "hidden", "res_id": 1, "price": 6, "limit_buy_times": 1, "is_show": 1}])");
	// The visit asks for package 5, which is out of season, so the page falls back on its first
	// entry. The pinned one leads, the one sold out comes last, and those gone, out of season or
	// hidden are left out.
	Visit(ShopPanel::Offers, ShopPanel::Packages, 5);
	EXPECT_THAT(Listed("Packages"), testing::ElementsAre("4", "3", "1"));
	Do("is ShopPanel/Pages/Packages/Counter/Name pinned");
	Tap("Packages/Counter/Buy"); // it holds nothing
	Confirm();
	Do("gone PracticePaymentPanel");
	Do("tap ShopPanel/Ret");
	Do("gone ShopPanel");
}

TEST_F(Mall, ALookForDiamondsIsTheOneOrderedAlsoAfterTheMallHasClosed) {
	Visit(ShopPanel::Looks, 1, 2);
	Tap("Looks/Detail/OtherWay");
	// While the answer is on its way, the mall turns to look 1 and closes. What arrives must be
	// look 2, as ordered, and not whatever the panel shows by then.
	Online::Do("spoil /pay/consumeGoods late 2");
	Confirm();
	ShopPanel::Me->Init(ShopPanel::Looks, 1, 1);
	ShopPanel::Me->OnClose();
	Do("wait 3");
	EXPECT_THAT(GameShop().SkinList, testing::ElementsAre(2));
	ExpectDiamonds(880);

	Visit(ShopPanel::Looks, 1, 2);
	Tap("Looks/Detail/OtherWay");
	ExpectText(Words::BoughtAll);
	// For diamonds the look is his in this game only. The account does not have it yet, so it can
	// still be bought for money.
	Tap("Looks/Detail/Buy");
	Confirm(); // although it is his in this game
	Confirm();
	PayMoney();
	Do("wait 0.2");
	EXPECT_THAT(Account().SkinList, testing::Contains(2));
}

TEST_F(Mall, TheFirstPaymentsHandlers) {
	ShopPanel::OnClickMaterial(ShopType::FirstPay, 101, 1);
	Do("until PropInfoPanel 0.1");
	LoadPanel::ClosePanel("PropInfoPanel");
	// A place beyond the goods of the package opens nothing.
	ShopPanel::OnClickMaterial(ShopType::FirstPay, 101, 99);
	Do("gone PropInfoPanel");
	ShopPanel::OnClickBuyBeginnerbag(2);
	Confirm();
	PayMoney();
	Do("wait 0.2");
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::FirstPay, 101), 1);
}

TEST_F(Mall, TheOfferForALimitedTimeComesAndGoes) {
	OnlyRows offers(CSV::system_limit_time_content::ms_table, R"([{"id": 7, "goods_name": "Rope", "goods_desc": "Once",
		"goods_type": 1, "price": 6, "drop_id": 91402, "is_use": 1}])");
	// Moves the clock of the world on and lets the shop decide anew. The hours add up from one
	// call to the next.
	auto isOpenAfter = [](int hours) {
		PassWorldHours(hours);
		ShopModule::UpdateLimitShop();
		return GameShop().LimitShopIsOpen;
	};
	GameShop().LimitShopIsOpen = false;
	EXPECT_FALSE(isOpenAfter(130)); // too early for one who has never paid
	System().RechargeAmount = 6;
	// Once something has been paid the same hour is late enough, so no more time has to pass.
	EXPECT_TRUE(isOpenAfter(0));
	EXPECT_EQ(GameShop().LimitShopID, 7);
	EXPECT_TRUE(ShopPanel::Me);
	ShopPanel::OnClickBuyLimitBag();
	// The offer's time runs out while the question is open, but it stays until the player has
	// answered. His no closes it at the next update.
	EXPECT_TRUE(isOpenAfter(25)); // while the player decides
	SmallHintPanel::Me->node->Find<Button>("False")->click();
	EXPECT_FALSE(isOpenAfter(0));
	// After 71 hours the offer is still away; with 50 more it is back.
	EXPECT_FALSE(isOpenAfter(71));
	EXPECT_TRUE(isOpenAfter(50));
	// Takes back all the hours passed so far: 130 + 25 + 71 + 50 = 276.
	PassWorldHours(-276);

	ShopPanel::OnClickBuyLimitBag();
	// The order fails before any payment. The mark that a purchase is under way has to be cleared,
	// or it would stay set with nothing being bought.
	Online::Do("spoil /user/getCurTime code 500");
	Confirm();
	Do("wait 0.2");
	EXPECT_FALSE(PlayerData::GetHero()->IsBuyLimitShop) << "nothing is being bought";
	LoadPanel::ClosePanel("ShowHintInfoPanel");

	ShopPanel::OnClickBuyLimitBag();
	Confirm();
	PayMoney();
	Do("wait 0.2");
	EXPECT_FALSE(GameShop().LimitShopIsOpen || PlayerData::GetHero()->IsBuyLimitShop);
	ShopPanel::OnClickPurchasedInfo();
	Do("until \"Once\" 0.1");
}

TEST_F(Mall, ASmallShopForgetsYesterdaysPurchasesWhenItOpens) {
	ChangedRows wares(
	    CSV::small_mall::ms_table,
	    R"([{"id": 1, "page_id": 1, "name": "A", "price_type": 2, "price": 1, "limit_type": 1, "limit_num": 1, "drop_id": 91402}])");
	// The counts of an earlier day are dropped when the shop opens, so each visit closes it first
	// and opens it anew. The result is what was bought today of goods 2013.
	auto visit = [this] {
		LoadPanel::ClosePanel("SmallShopPanel");
		Do("wait 0.1");
		Open<SmallShopPanel>()->Init(SmallShopType::伙伴商店);
		SmallShopPanel::Me->ShowTag();
		return PurchaseDropModule::GetToDayBuyNum(ShopType::SmallMall, 2013);
	};
	visit();
	Do("gone SmallShopPanel/Tabs/2");
	Buy(ShopType::SmallMall, 2013, 2);
	Buy(ShopType::SmallMall, 1);
	EXPECT_EQ(visit(), 2);
	Do("until SmallShopPanel/Tabs/2 0.1");
	Do("later 1d");
	EXPECT_EQ(visit(), 0);
}

TEST_F(Mall, TheLargerBankIsBoughtFromItsPage) {
	Visit(ShopPanel::Offers, ShopPanel::Bank);
	Tap("PiggyBank/LvUp");
	Confirm();
	PayMoney();
	Do("wait 0.2");
	// The room has grown to 1500 from the 500 of the smaller bank.
	Do("is ShopPanel/Pages/PiggyBank/Num 0/1500");
}

TEST_F(Mall, TheBankAsksBeforeTodaysInterestShrinks) {
	const std::string Num = "is ShopPanel/Pages/PiggyBank/Num ";
	Visit(ShopPanel::Offers, ShopPanel::Bank);
	Tap("PiggyBank/Save");
	Do("wait 0.2");
	// Today's interest has not been claimed, so taking out brings up a question, and a no leaves
	// the 100 in the bank. After the claim the same tap empties it without asking.
	Tap("PiggyBank/TakeOut");
	Do("wait 0.3");
	Do("tap SmallHintPanel/False");
	Do(Num + "100/500");
	Tap("PiggyBank/Claim");
	Do("wait 0.2");
	Tap("PiggyBank/TakeOut");
	Do("wait 0.2");
	Do(Num + "0/500");
}

TEST(MallOffline, NothingIsOfferedOrTaken) {
	Game game;
	game.Begin("customer");
	EXPECT_FALSE(ShopModule::HasStore());
	Account().Diamond = 100;
	Open<ShopPanel>()->Init(ShopPanel::DiamondShop, NormalList, 400);
	// Each line goes through without a complaint, so the player can tap and agree and still leave
	// the mall. Neither the diamonds nor the count may have moved.
	for (const char *line : {"tap ShopPanel/Pages/Goods/Counter/Buy", "tap SmallHintPanel/True", "tap ShopPanel/Ret",
	                         "gone ShopPanel", "gone MainPanel/UpLeft/LimitShop"})
		EXPECT_FALSE(PlayHand().Do(line)) << line;
	EXPECT_EQ(Account().Diamond, 100);
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Diamond, 400), 0);
}

TEST(MallOffline, WhoHasFallenIsNotSentForDiamondsOfWhichNobodyKnows) {
	Game game;
	game.Begin("customer");
	Account().Diamond = 0;
	Open<DeadPanel>();
	Open<ShopPanel>()->Init(ShopPanel::DiamondShop, NormalList, 300);
	// The goods page must still be there after the tap: he is not led away to top up. An empty
	// optional means that the line succeeded.
	for (const char *line : {"tap ShopPanel/Pages/Goods/Counter/Buy", "see ShopPanel/Pages/Goods/Counter/Buy"})
		EXPECT_EQ(PlayHand().Do(line), std::nullopt);
}

TEST(MallOfHuawei, ItsButtonRestoresAnOrderThatWasNeverReported) {
	Device device("HUAWEI");
	device.Prepare();
	device.LogIn();
	device.Continue();
	Open<ShopPanel>()->Init(ShopPanel::DiamondShop, DayList, 0);
	device.Do("gone ShopPanel/Recover");
	device.Do("tap ShopPanel/Tabs/2");
	// The payment goes through, but the game is not told of it. The right is therefore still
	// missing until the button asks for the open orders, which raises the limit from 0 to 10.
	device.Do("host Pay silent");
	Purchase::Of(ShopType::Function, 1001)->Pay();
	device.Do("until PracticePaymentPanel 2");
	device.Do("tap PracticePaymentPanel/True");
	LoadPanel::ClosePanel("LoadingPanel");
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 0);
	device.Do("tap ShopPanel/Recover");
	device.Do("wait 1");
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 10);
}

} // namespace
