/*
 * Walks through the shop screens and takes a picture of each view, while checking the purchases
 * made on the way. Each test runs once per language on a fixed screen size. It brings a panel into
 * some state by taps, by Init or by setting data directly, and then calls See, which also searches
 * the view for blemishes. At the end TearDown fails the test if an error was logged. Payment steps
 * follow a fixed order: the buy button, Confirm where the shop asks, then PayMoney and some frames
 * for the delivery.
 */
#include "engine/base/Texts.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/mall/GoToShopPanel.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/mall/limited/LimitChestRewardPanel.h"
#include "game/shop/mall/limited/LimitStorePanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvageExchangePanel.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/LoadPanel.h"
#include "tables/small_mall.h"
#include "tables/time_limited_items_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/shop/mall/Shopping.h"
#include "tests/game/ui/Looks.h"

namespace {

/// Every screen is tapped through, in Chinese and in English.
class ShopScreens : public Shopping, public testing::WithParamInterface<int> {
protected:
	// The fixture has to start the game first. The screen and language are set after that, before
	// a test opens its first panel.
	void SetUp() override {
		Shopping::SetUp();
		UseScreen(1024, 768, GetParam());
	}
	/// Placeholders and empty texts are logged.
	void TearDown() override { EXPECT_THAT(Device::Logged(), testing::Not(testing::HasSubstr("Error  :"))); }

	/// A panel, or the part of one that lies over the rest.
	void See(const std::string &path, const std::string &view = "") {
		SCOPED_TRACE(path + view);
		// Leftover toasts would lie over the picture, so they are cleared, and a moment passes for
		// the layout to settle.
		GameHintPanel::ClearSuspension();
		Game::Pass(0.1);
		// Slashes become hyphens so that the path can serve as a file name: "SalvagePanel/Page" in
		// language 2 gives "SalvagePanel-Page-2". The language keeps the two runs from overwriting
		// each other.
		TakePicture(Format("{0}{1}-{2}", Join(Split(path, "/"), "-"), view, GetParam()));
		NodeRef shown = Canvas::Node()->At(path);
		// Ends See, though not the test, when the node is missing or hidden, so Blemishes is not
		// called on an empty reference.
		ASSERT_TRUE(shown && shown->Shown());
		EXPECT_THAT(Blemishes(shown), testing::IsEmpty());
	}
};

TEST_P(ShopScreens, EveryPageOfTheMall) {
	Open<ShopPanel>()->Init(1, 1, 0);
	// Each pair is a tab and the number of its sub-tabs, 18 views in all. A page added to the mall
	// has to be counted here, or it goes unseen.
	for (auto [tab, subTabs] : {std::pair(1, 4), {2, 5}, {3, 4}, {4, 4}, {5, 1}}) {
		Do(Format("tap ShopPanel/Tabs/{0}", tab));
		for (int sub = 1; sub <= subTabs; sub++) {
			Do(Format("tap ShopPanel/SubTabs/{0}", sub));
			// The third sub-tab of the first tab is drawn by a panel of its own, so that one has
			// to be looked at instead of the mall.
			See(tab == 1 && sub == 3 ? "LimitShopV3Panel" : "ShopPanel", Format("-{0}{1}", tab, sub));
		}
	}
	ShopPanel::Me->Init(1, 1, 4);
	Do("tap " + Entry("ShopPanel/Pages/Packages/Counter/Contents", 1));
	See("ShopIntroductionPanel");
	Do("tap ShopIntroductionPanel/True");
	ShopPanel::Me->Init(5, 0, 0);
	Do("gone ShopPanel/Tabs");
	// The mall has to stand on a diamond shop before the top-up page opens, so that there is a
	// place to return to.
	ShopPanel::Me->Init(ShopPanel::DiamondShop, 3, 0);
	ShopPanel::OpenTopUp();
	Do("tap ShopPanel/Tabs/3"); // back to what the diamonds were for
	Do("tap ShopPanel/Ret");
	Do("gone ShopPanel");
}

TEST_P(ShopScreens, WhatTheMallShowsOnlyNowAndThen) {
	// The purchase comes before the mall opens, so the card page is drawn for a player who already
	// has it.
	Buy(ShopType::VIP, 1300);
	auto mall = Open<ShopPanel>();
	mall->Init(ShopPanel::Offers, ShopPanel::Card, 0);
	See("ShopPanel", "-card");
	// Set in the game's data without a deposit. That is enough for a picture, as no request about
	// the bank is sent here.
	System().SaveDiamondNum = 300;
	mall->Init(ShopPanel::Offers, ShopPanel::Bank, 0);
	See("ShopPanel", "-interest");
	mall->Init(ShopPanel::Offers, ShopPanel::WeeklyShop, 0);
	Do("tap " + Entry("LimitShopV3Panel/List", 6, "/Icon"));
	See("LimitShopV3Panel/Details");
	mall->InitContentType_2();
	See("ShopPanel", "-store");
	Do("tap ShopPanel/Pages/Store/Draw");
	Do("tap NewLimitDrawPanel/Ret");
	ShopPanel::OnClickRecover();
	See("SmallHintPanel", "-recover");
	Confirm();
	Open<GoToShopPanel>();
	See("GoToShopPanel");
	Do("tap GoToShopPanel/True");
	Do("until ShopPanel/Pages/TopUp 0.1");
	// Raises the hint from the service's side, without a tap, while the mall is still open.
	ServicesDataMethod::SetIsResetToken(true);
	See("BuyShopHintPanel");
	Do("tap BuyShopHintPanel/True");
	Do("gone BuyShopHintPanel");
}

TEST_P(ShopScreens, TheSmallShops) {
	Give({505, 16003}, 20);
	for (int shop = 0; shop <= 4; shop++) {
		Open<SmallShopPanel>()->Init(SmallShopType(shop));
		// Shops 1 and 2 have three tabs each, and the condition skips this loop for the others.
		// Those are just opened and closed, which still lets an error in the log fail the test.
		for (int tab = 1; tab <= 3 && (shop == 1 || shop == 2); tab++) {
			Do(Format("tap SmallShopPanel/Tabs/{0}", tab));
			See("SmallShopPanel", Format("-{0}{1}", shop, tab));
		}
		Do("tap SmallShopPanel/Ret");
	}
	Open<SmallShopPanel>()->Init(SmallShopType::伙伴商店);
	Do("tap " + Entry("SmallShopPanel/Listed/List", 2011));
	// The largest count stops at the shop's limit and not at the purse: ten are bought for 10 of
	// the 20 tokens. The second tap therefore brings no question.
	Do("tap SmallShopPanel/Listed/Counter/Count/Max");
	Do("tap SmallShopPanel/Listed/Counter/Buy");
	Confirm();
	Do("tap SmallShopPanel/Listed/Counter/Buy");
	Do("gone SmallHintPanel");
	EXPECT_EQ(Has({509, 10074}), 10);
	EXPECT_EQ(Has({505, 16003}), 10);

	Do("tap SmallShopPanel/Tabs/3");
	// On the first page there is no arrow to the left. The drag turns to page 2 of 2, and the
	// arrow, which is there now, leads back to the first for the purchase.
	Do("gone SmallShopPanel/Single/Left");
	Do("drag SmallShopPanel/Single/Name SmallShopPanel/Single/Icon");
	Do("is SmallShopPanel/Single/Page 2/2");
	Do("tap SmallShopPanel/Single/Left");
	Do("tap SmallShopPanel/Single/Buy");
	Confirm();
	PayMoney();
	// PayMoney ends with the click, so frames have to pass before the goods can be counted.
	Do("wait 1");
	EXPECT_EQ(Has({505, 16011}), 1);
	Do("tap SmallShopPanel/Single/Buy");
	ExpectText(Words::BoughtAll);
}

TEST_P(ShopScreens, TheShopsOfLaterFeaturesSellWhatTheyAreGiven) {
	// Replaces the whole table with one row for each of the three shops, so each shop has exactly
	// one thing to sell. The rows differ in how they are paid: with money, with three of {500,
	// 201}, and with ten diamonds.
	OnlyRows goods(CSV::small_mall::ms_table, R"([
		{"id": 1, "page_id": 101, "page_type": 0, "page_name": "A", "name": "A", "res": 1, "drop_id": 91402, "limit_type": 1, "limit_num": 1, "price": 6, "is_disp": 1},
		{"id": 2, "page_id": 401, "page_type": 2, "page_name": "B", "name": "B", "res": 1, "drop_id": 91402, "limit_type": -1, "price_type": 4, "price": 3, "is_disp": 1},
		{"id": 5002, "page_id": 501, "page_type": 2, "page_name": "C", "name": "C", "res": 1, "limit_type": -1, "price_type": 1, "price": 10, "is_disp": 1}])");
	int rope = Has({1, 10017});
	Open<SmallShopPanel>()->Init(SmallShopType::帮工商店);
	Do("tap SmallShopPanel/Single/Buy");
	Confirm();
	PayMoney();
	Do("wait 1");
	Give({500, 201}, 4);
	// The last shop comes twice on purpose: its goods run for a time, and a second purchase has to
	// lengthen it. Two purchases give 7200 seconds and cost 20 diamonds.
	for (SmallShopType shop : {SmallShopType::科技迷城商店, SmallShopType::秘器, SmallShopType::秘器}) {
		Open<SmallShopPanel>()->Init(shop);
		Do("gone SmallShopPanel/Tabs/2");
		Do("tap SmallShopPanel/Listed/Counter/Buy");
		Confirm();
	}
	EXPECT_EQ(Has({1, 10017}), rope + 10);
	EXPECT_EQ(Has({500, 201}), 1);
	// The clock runs on during the test, hence the tolerance of ten seconds.
	EXPECT_NEAR(Entry::ArcaneWeaponWarehouse::SecondsLeft(5002), 7200, 10);
	ExpectDiamonds(980);
}

TEST_P(ShopScreens, TheChestStoreAndItsWheel) {
	Open<ShopPanel>()->Init(1, 1, 0); // it lies on the mall
	Open<LimitStorePanel>();
	See("LimitStorePanel");
	Do("tap " + Entry("LimitStorePanel/Content/List", 1, "/Buy"));
	Do("tap LimitStorePanel/ChestDataUI/Switch");
	See("LimitStorePanel/ChestDataUI");
	Do("tap LimitStorePanel/ChestDataUI/Buy");
	See("LimitChestRewardPanel");
	// The chest holds diamonds, in an amount that isn't fixed here. So the test asks for a gain,
	// and for the game and the service to agree on it.
	EXPECT_GT(Online::Diamonds(), 1000);
	EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
	NewLimitStoreData &store = NewLimitStoreData::OfGame();
	EXPECT_EQ(store.GetChestInventory(1), 0);
	// Shows the fivefold preview without buying anything; the panel left open by the purchase is
	// filled again.
	LimitChestRewardPanel::Me->Init(NewLimitStoreData::GetChestPreviewByID(5, 5), 5);
	See("LimitChestRewardPanel", "-fivefold");
	Do("tap LimitChestRewardPanel/Close");
	See("LimitStorePanel", "-taken");

	Do("tap LimitStorePanel/Content/Draw");
	Do("tap NewLimitDrawPanel/Draw");
	EXPECT_EQ(store.NavigationOrder, 1); // nothing is picked yet
	Do("tap NewLimitDrawPanel/TopProp");
	// All three slots have to be filled before the draw is allowed. Each tap on a slot decides
	// where the following option goes.
	for (int slot : {0, 2, 5}) {
		Do("tap " + Entry("NewLimitDrawPanel/PropChooseUI/Box", slot));
		Do("tap " + Entry("NewLimitDrawPanel/PropChooseUI/Options", 2));
	}
	See("NewLimitDrawPanel/PropChooseUI");
	Do("hold " + Entry("NewLimitDrawPanel/PropChooseUI/Options", 2) + " 1");
	Do("until PropInfoPanel 0.1");
	LoadPanel::ClosePanel("PropInfoPanel");
	Do("tap NewLimitDrawPanel/PropChooseUI/True");
	// With 19 draws behind him, the next one must give the top prize, so the result doesn't depend
	// on chance.
	store.BigPrizeTimes = 19;
	Do("tap NewLimitDrawPanel/Draw");
	// Checked before the wheel has stopped: the prize is handed over at once, and the waiting
	// below is for the animation.
	EXPECT_EQ(Has({505, 16011}), 1);
	Do("wait 4");
	Do("until NewLimitDrawPanel/Pool/0/Click 0.1");
	See("NewLimitDrawPanel");
	// The draw uses up the one order, and the top prize sets the count of draws back to 0.
	EXPECT_EQ(store.NavigationOrder + store.BigPrizeTimes, 0);
	Do("tap NewLimitDrawPanel/Ret");
	Do("tap LimitStorePanel/Ret");
}

TEST_P(ShopScreens, TheMerchantAndTheFestivalsItem) {
	// The panel is given a pointer to these counts and writes the trades into them, so they have
	// to outlive its use.
	Counts counts;
	Give({1, 10007}, 12);
	Open<WalkerBusinessmanPanel>()->Init("Owl", {1, &counts});
	Do("tap WalkerBusinessmanPanel/Detail/Count/Add");
	See("WalkerBusinessmanPanel");
	Do("tap WalkerBusinessmanPanel/Detail/Exchange");
	// One tap on Add makes it two trades, which take all twelve items, six for each.
	EXPECT_EQ(counts["1"], 2);
	EXPECT_EQ(Has({1, 10007}), 0);
	// Five trades empty the pool of this merchant, so the second picture shows the panel in that
	// state.
	counts["31"] = 5;
	WalkerBusinessmanPanel::Me->Init("Parrot", {1009, &counts});
	See("WalkerBusinessmanPanel", "-pool");
	Do("tap WalkerBusinessmanPanel/Ret");

	std::string row = R"([{"id": 1, "name": "Ticket", "res_id": 1, "dia_price": 100, "sell_limit": 5, "holiday_id": {0}}])";
	// The row is tied to the holiday that is on at the moment, so the item is for sale on whatever
	// day the test runs.
	OnlyRows ticket(CSV::time_limited_items_def::ms_table, Format(row, ActivitiesModule::GetHappenHolidy()));
	int followed = 0;
	// Three of at most five are bought, and three more would make six, so the second attempt is
	// refused as a whole. The callback runs for the purchase that succeeded, and 300 diamonds are
	// gone, not 600.
	for (int attempt = 0; attempt < 2; attempt++) {
		Open<TimePropExchangePanel>()->Init(PropType::FestivalItem, 1, 3, [&] { followed++; });
		if (attempt == 0) See("TimePropExchangePanel");
		Do("tap TimePropExchangePanel/True");
	}
	ExpectText(Words::BoughtAll);
	EXPECT_EQ(followed, 1);
	EXPECT_EQ(Has({PropType::FestivalItem, 1}), 3);
	ExpectDiamonds(700);
}

TEST_P(ShopScreens, TheSalvage) {
	Give({1, 20001}, 4);
	Open<SalvagePanel>();
	Do("listen");
	See("SalvagePanel");
	Do("tap SalvagePanel/Pools/1");
	See("SalvagePanel/Page");
	Do("tap SalvagePanel/Page/Boost");
	Do("tap " + Entry("WishListPanel/List", 2));
	See("WishListPanel");
	Do("tap WishListPanel/True");
	// The choice is kept under the pool's number as text, and its value is the index of the tapped
	// entry.
	EXPECT_EQ(SalvageDraw::Record().upPropDic["1"], 2);
	Do("tap SalvagePanel/Page/Help");
	See("SalvagePanel/Odds");
	Do("tap SalvagePanel/Odds/Ret");
	// Called directly, because the explanation isn't reached by the taps of this test. Agreeing to
	// it leads on to the purchase of hooks.
	SalvagePanel::Me->OpenInsufficientPropsTipsPanel(10);
	See("SalvagePanel/Tips");
	Do("tap SalvagePanel/Tips/True");
	See("SalvagePanel/Buy");
	Do("tap SalvagePanel/Buy/False");
	Do("tap SalvagePanel/Page/Ten");
	// Six hooks are missing and cost 60 diamonds. As the page is still open, the ten casts follow
	// by themselves, which the ten points show.
	Do("tap SalvagePanel/Buy/True");
	ExpectDiamonds(940);
	EXPECT_EQ(Has({500, 501}), 10);
	Do("wait 5");
	See("SalvagePanel/Result");
	Do("tap SalvagePanel/Result/Back");

	Give({1, 20003}, 9);
	int silver = Has({1, 20002});
	Do("tap SalvagePanel/Fishhook");
	Do("tap FishhookSwitchPanel/Count/Max");
	See("FishhookSwitchPanel");
	Do("tap FishhookSwitchPanel/True");
	EXPECT_EQ(Has({1, 20003}), 0);
	// Hooks are exchanged at three for four: 9 / 3 * 4 = 12.
	EXPECT_EQ(Has({1, 20002}), silver + 12);
	Do("tap FishhookSwitchPanel/Ret");

	Open<SalvageExchangePanel>()->Init(1);
	See("SalvageExchangePanel");
	Do("tap SalvageExchangePanel/Ret");
	Give({505, 16011}, 1);
	Do("tap SalvagePanel/ExchangePet");
	Do("tap " + Entry("ExchangePetPanel/List", 0));
	See("ExchangePetPanel");
	Do("tap ExchangePetPanel/True");
	EXPECT_EQ(Has({505, 16011}), 0);
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 1u);
}

// The values are language numbers, handed to UseScreen and added to the names of the pictures.
INSTANTIATE_TEST_SUITE_P(Languages, ShopScreens, testing::Values(0, 2));

} // namespace
