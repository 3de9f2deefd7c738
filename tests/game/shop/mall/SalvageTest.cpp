/*
 * Drives the salvage draws both through SalvageDraw itself and by tapping SalvagePanel, then
 * checks what lands in the backpack and in the one record that the pools share. A cast takes hooks
 * and gives drops and points. The points go to the exchange, and pet tokens can be turned into
 * companions. Most cases set up hooks, record or table rows first, act, and compare exact counts,
 * so a changed price or limit in the tables shows up here.
 */
#include "engine/ui/Image.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/salvage/RareChoice.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvageExchangePanel.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/world/WorldRecords.h"
#include "tables/lucky_draw_shop.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"

namespace {

constexpr ItemKind CopperHook{1, 20001}, SilverHook{1, 20002}, BarrelPoints{500, 501}, RaftPoints{500, 502};

class Salvages : public Shopping {
protected:
	// Leaves the page of pool 1 open, ready for a tap on its buttons. The flag is cleared before
	// the panel opens, because the panel may read it while it is being set up.
	void VisitBarrels() {
		SalvageDraw::Record().isFirstInto = false;
		Open<SalvagePanel>();
		Do("tap SalvagePanel/Pools/1");
	}
};

// Runs without the fixture, which would log in. No hooks are given either, so the nine that remain
// come from the prepared save after a single cast.
TEST(Salvage, NeedsNoServiceWhereNobodyCanLogIn) {
	Device device("360");
	device.Prepare("customer");
	device.Start();
	device.Continue();
	SalvageDraw::Record().isFirstInto = false;
	Open<SalvagePanel>();
	device.DoAll({"tap SalvagePanel/Pools/1", "tap SalvagePanel/Page/Single", "wait 1"});
	EXPECT_EQ(BackpackModule::GetPropNum(CopperHook), 9);
}

// Without hooks the draw returns nothing, so that check has to stand before the hooks are given.
TEST_F(Salvages, TheRaftRewardsTheTwentiethAndFortiethCast) {
	SalvageDraw raft(*CSV::lucky_draw::Get(2));
	Salvage &record = SalvageDraw::Record();
	EXPECT_FALSE(raft.Draw(10));
	Give(SilverHook, 30);
	record.count = 15;
	// The count starts at 15. Ten casts pass 20 and earn a pet (25), ten more earn nothing (35),
	// and the last ten pass 40, earn a chest and wrap round: 45 - 40 = 5.
	for (auto [count, pets, chests] : {std::tuple(25, 1, 0), {35, 1, 0}, {5, 1, 1}}) {
		EXPECT_EQ(raft.Draw(10)->drops.size(), 10u);
		EXPECT_EQ(std::tuple(record.count, record.RarePetNum, record.GrandPrizeNum), std::tuple(count, pets, chests));
	}
	// Thirty casts bring thirty points, one for each, while todayCount rises by one for each call
	// of Draw, whatever the number of casts.
	EXPECT_EQ(Has(RaftPoints), 30);
	EXPECT_EQ(record.todayCount, 3);
	EXPECT_EQ(SalvageDraw::DrawRarePet().size(), 1u);
	SalvageDraw::OpenChests();
	EXPECT_EQ(Has({505, 16011}), 1);
}

/// No pool of the game holds one, and none has to be opened first.
TEST_F(Salvages, AHandymanComesOnceAndThenAsPoints) {
	// The changed row leaves group 2 as the sole possible result, and the handyman as its sole
	// content, so chance plays no part. It also ties the pool to function 6, which is why a list
	// with 5 alone keeps it shut.
	ChangedRows pools(CSV::lucky_draw::ms_table, R"([{"id": 1, "group1_probability": 0, "group2_probability": 10000,
		"group2_weight": [1], "group2_type": [506], "group2_id": [12001], "group2_num": [1], "open_type": 2,
		"open_need": 6}])");
	SalvageDraw barrels(*CSV::lucky_draw::Get(1));
	auto &open = WorldRecords::Progress().OpenFunctionList;
	open = {5};
	EXPECT_FALSE(barrels.IsOpen());
	open.push_back(6);
	EXPECT_TRUE(barrels.IsOpen());
	Give(CopperHook, 10);
	int before = Has(BarrelPoints);
	// Of ten handymen the first moves in, and the other nine become 20 points each, 180 in all.
	EXPECT_EQ(barrels.Draw(10)->pointsForRepeats, 9 * 20);
	EXPECT_EQ(PlayerData::Me->handyManSystem->PlaceHandyman.size(), 1u);
	// At least 180, because the casts bring points of their own on top of those for repeats.
	EXPECT_GE(Has(BarrelPoints) - before, 9 * 20);
}

TEST_F(Salvages, WhoeverSkipsTheAnimationNeedNotSayItAgain) {
	Give(CopperHook, 1);
	VisitBarrels();
	device.DoAll({"tap SalvagePanel/Page/Ret", "tap SalvagePanel/PassAnimation", "tap SalvagePanel/Ret"});
	VisitBarrels();
	Do("tap SalvagePanel/Page/Single");
	// No waiting comes before this look: with the animation skipped, the result has to be there at
	// once, also after the panel was left and opened again.
	Do("see SalvagePanel/Result/List");
}

// Chances are percentages over all groups of a pool together, hence the sum of 100. The tolerance
// covers rounding in the additions. With no choice made, the first rare entry counts as the
// boosted one.
TEST_F(Salvages, TheOddsAddUpAndFavourTheBoostedThing) {
	for (const auto &row : CSV::lucky_draw::ms_table) {
		SalvageDraw pool(row);
		double sum = 0;
		for (int group = SalvageDraw::Rare; group <= SalvageDraw::Common; group++)
			for (int i = 0; i < pool.Of(group).ids.size(); i++) sum += pool.Chance(group, i);
		EXPECT_NEAR(sum, 100, 0.001);
		EXPECT_GT(pool.Chance(SalvageDraw::Rare, 0), pool.Chance(SalvageDraw::Rare, 1)) << row.id();
	}
}

TEST_F(Salvages, WhatWasDrawnOutlivesAKillBeforeItIsShown) {
	Give(CopperHook, 10);
	auto result = SalvageDraw(*CSV::lucky_draw::Get(1)).Draw(10);
	std::vector<int> owned;
	// Totals are taken before the kill. One kind can drop several times in ten casts or be owned
	// already, so a total may exceed the number of a single drop.
	for (const SalvageDrop &drop : result->drops) owned.push_back(Has({drop.type, drop.id}));
	Return();
	EXPECT_EQ(Has(CopperHook), 0);
	for (size_t i = 0; i < owned.size(); i++) {
		const SalvageDrop &drop = result->drops[i];
		EXPECT_GE(owned[i], drop.num);
		EXPECT_EQ(Has({drop.type, drop.id}), owned[i]);
	}
}

TEST_F(Salvages, HooksArriveAlsoAfterTheScreenHasClosed) {
	Give(CopperHook, 4);
	VisitBarrels();
	Do("tap SalvagePanel/Page/Ten");
	// Four hooks are there and ten are needed, so six are bought for 60 diamonds. The answer comes
	// after the panel has closed: the hooks must still arrive, and all ten stay because no cast
	// follows.
	Online::Do("spoil /pay/consumeGoods late 2");
	Do("tap SalvagePanel/Buy/True");
	LoadPanel::ClosePanel("SalvagePanel");
	Do("wait 3");
	EXPECT_EQ(Has(CopperHook), 10);
	ExpectDiamonds(940);
}

TEST_F(Salvages, NothingIsDrawnWithoutTheServiceOrBeyondTheDaysLimit) {
	Give(CopperHook, 2);
	VisitBarrels();
	// The first tap fails for want of the service's time, the second because the day's count is
	// full. Neither may take a hook, so both are still there below.
	Online::Do("spoil /user/getCurTime empty");
	Do("tap SalvagePanel/Page/Single");
	SalvageDraw::Record().todayCount = SalvageDraw::MostADay;
	Do("tap SalvagePanel/Page/Single");
	ExpectText(2330);
	EXPECT_EQ(Has(CopperHook), 2);
	Do("tap SalvagePanel/Page/Gift");
	Do("until NoviceBenefitPushPanel 1");
	Do("tap NoviceBenefitPushPanel/Single/Ret");
	Do("wait 2");
	// Enters three purchases of the package by hand, so the same button now tells that it is sold
	// out instead of opening the offer.
	PurchaseDropModule::SetExpendsShopInfo(ShopType::Package, 3908, 3);
	Do("tap SalvagePanel/Page/Gift");
	ExpectText(Words::BoughtAll);
}

TEST_F(Salvages, FourPetsCanBeWishedFor) {
	Open<WishListPanel>();
	// The button is checked before each entry is tapped, so it is grey with 0 to 3 wishes and lit
	// with 4. The fifth tap must not add or replace a wish.
	for (int index = 0; index < 5; index++) {
		bool isGrey = WishListPanel::Me->node->Find<Image>("True")->sprite->name.ends_with("Disabled");
		EXPECT_EQ(isGrey, index < 4);
		if (index == 3) Do("tap WishListPanel/True"); // too early
		Do("tap " + Entry("WishListPanel/List", index));
	}
	Do("tap WishListPanel/True");
	Do("gone WishListPanel");
	EXPECT_THAT(SalvageDraw::Record().WishList, testing::ElementsAre(0, 1, 2, 3));
}

TEST_F(Salvages, ATokenIsKeptWhileNoCompanionCanMoveIn) {
	constexpr ItemKind Token{505, 16011};
	Give(Token, 1);
	Records<Pet> &house = PlayerData::GetPetHouse();
	// All 1101 places share one Pet, which is enough here because the number of them decides.
	house.resize(1101, std::make_shared<Pet>());
	SalvageTrades::ExchangePet(0);
	EXPECT_EQ(Has(Token), 1);
	ExpectText(3056);
	house.clear();
	SalvageTrades::ExchangePet(0);
	EXPECT_EQ(Has(Token), 0);
	EXPECT_EQ(house.size(), 1u);
}

TEST_F(Salvages, TheExchangesLimitsBeginAnewEachMonth) {
	const auto &goods = *CSV::lucky_draw_shop::Get(120);
	Give(BarrelPoints, 100);
	SalvageTrades::BeginMonth();
	// The first jump reaches another month. The second usually lands in the same month a year
	// later, which a comparison of month numbers alone would miss.
	for (const char *away : {"later 31d", "later 365d"}) {
		// The fourth attempt runs into the limit of three. Six exchanges in two months at 10
		// points each leave 40 of 100.
		for (int i = 0; i < 4; i++) SalvageTrades::Exchange(goods);
		EXPECT_EQ(SalvageTrades::GetClickItemMaxNum(goods), 0);
		Do(away);
		SalvageTrades::BeginMonth();
		EXPECT_EQ(SalvageTrades::GetClickItemMaxNum(goods), 3) << away;
	}
	EXPECT_EQ(Has(BarrelPoints), 40);
}

/// Whoever gets up unharmed has no use for a draught.
TEST_F(Salvages, AskFirstWhoHasNoUseForTheGoods) {
	constexpr int Rarities = 2, Draught = 122;
	constexpr ItemKind Reviving{1, 10081};
	Give(BarrelPoints, 45);
	int had = Has(Reviving);
	std::string buy = "tap " + Entry("SalvageExchangePanel/List", Draught, "/Buy");
	Open<SalvageExchangePanel>()->Init(1);
	Do("tap " + Entry("SalvageExchangePanel/Pages", Rarities));
	Do(buy);
	EXPECT_EQ(Has(Reviving), had + 1);
	ShopRecords::Account().functionAccess.NondestructiveResurrection = true;
	// With the access granted, the purchase waits for an answer: nothing may be gained before it,
	// "False" leaves the count as it was, and "True" adds one.
	for (auto [answer, gained] : {std::pair("False", 1), {"True", 2}}) {
		Do(buy);
		EXPECT_EQ(Has(Reviving), had + 1);
		Do(Format("tap SmallHintPanel/{0}", answer));
		EXPECT_EQ(Has(Reviving), had + gained);
	}
}

} // namespace
