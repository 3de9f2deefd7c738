#include "engine/base/Texts.h"
#include "game/config/TableRows.h"
#include "game/fight/encounters/rules/Chance.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/net/requests/Requests.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/mall/traders/Merchant.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/ui/LoadPanel.h"
#include "tables/lucky_draw.h"
#include "tables/recommend_commodity_def.h"
#include "tables/system_mall_authority_function_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tests/game/net/Online.h"

#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/mall/Shopping.h"
#include <algorithm>

using ShopRecords::Account;

namespace {

constexpr ItemKind Timber{1, 10002}, Draught{1, 10081}, SilverHook{1, 20002};

class Deliveries : public Shopping {};

TEST_F(Deliveries, EveryShippedGoodCanBeBought) {
	Do("diamonds 100000");
	Give({505, 16003}, 1000);
	const std::pair<int, const char *> shops[] = {{ShopType::Function, "system_mall_function_def"},
	                                              {ShopType::VIP, "system_vip_function_def"},
	                                              {ShopType::Diamond, "system_mall_diamond_def"},
	                                              {ShopType::Appearance, "system_mall_appear_def"},
	                                              {ShopType::Recharge, "system_recharge_diamond_def"},
	                                              {ShopType::Package, "system_mall_package_def"},
	                                              {ShopType::SmallMall, "small_mall"}};
	for (auto [type, table] : shops) {
		const CSV::TableRows *rows = CSV::FindTable(table)->Rows();
		for (size_t i = 0; i < rows->Size(); i++) {
			int id = rows->Row(i)->id();
			Buy(type, id);
			ASSERT_EQ(PurchaseDropModule::GetBuyNum(type, id), 1) << table << " " << id;
			ASSERT_EQ(Has(Items::Diamond), Online::Diamonds()) << table << " " << id;
			LoadPanel::ClearPanel();
		}
	}
}

TEST_F(Deliveries, EachRightIsGrantedAndRevoked) {
	for (int kind = 1; kind <= 48; kind++) {
		ChangedRows right(
		    CSV::system_mall_authority_function_def::ms_table,
		    Format(R"([{"id": 26, "function_type": {0}, "para1": 3, "para2": 91400, "para5": 2}])", kind));
		std::string before = SavedText(Account());
		PurchaseDropModule::DispensedPurchaseShop(PropType::Right, 26);
		EXPECT_NE(SavedText(Account()), before) << kind;
		PurchaseDropModule::DeletePurchaseShop(PropType::Right, 26);
		EXPECT_EQ(SavedText(Account()), before) << kind;
	}
}

TEST_F(Deliveries, ALastingPackageArrivesOnceWhereverTheKillComes) {
	for (int frames : {0, 1, 2, 3, 30}) {
		SCOPED_TRACE(frames);
		int hooks = Has(SilverHook);
		Purchase::Of(ShopType::Package, 4)->Pay();
		PayMoney();
		Game::Pass(frames / 60.0);
		Return();
		EXPECT_EQ(Has(SilverHook), hooks + 10);
		EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Package, 4), 1);
		ExpectDiamonds(1120);

		Online::Do("refund");
		PurchaseDropModule::DeleteShopNote(ShopType::Package, 4);
		ShopRecords::GameShop().GetGiftIDList.clear();
		PurchaseDropModule::SaveNow();
		Do("wait 0.1");
		Return();
	}
}

TEST_F(Deliveries, GoodsInsideGoodsAreCreditedListedAndTakenBack) {
	int id = (*CSV::recommend_commodity_def::ms_table.begin()).id();
	ChangedRows bundle(CSV::recommend_commodity_def::ms_table,
	                   Format(R"([{"id": {0}, "price_type": 0, "price": 6, "type": 0, "limit_type": 1,
		"res_type": [200, 0, 0], "res_id": [200, 0, 0], "res_num": [7, 1, 1], "mall_type": [0, 3, 2], "mall_id": [0, 1300, 1001]}])",
	                          id));
	Buy(ShopType::Recommended, id);
	ExpectDiamonds(1057);
	Return();
	EXPECT_EQ(ShopRecords::Device().LoginCallBack.ShopList.size(), 2u);
	EXPECT_TRUE(Account().Vip.IsBuyVIP);
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 10);
	Online::Do("refund");
	Return();
	EXPECT_FALSE(Account().Vip.IsBuyVIP);
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 0);
	ExpectDiamonds(1000);
}

TEST_F(Deliveries, ARefundedRightGoesAtTheNextEntryAndTheOthersStay) {
	Buy(ShopType::Function, 1001);
	Buy(ShopType::Function, 1100);
	Buy(ShopType::VIP, 1300);
	Online::Do("refund Keldmoor_2_1001_Game");
	Return();
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 0);
	EXPECT_THAT(Account().RoleList, testing::Contains(3));
	EXPECT_TRUE(Account().Vip.IsBuyVIP);
	ExpectDiamonds(1050);
}

TEST_F(Deliveries, OnlyTheFirstTopUpIsDoubled) {
	Buy(ShopType::Recharge, 2);
	ExpectDiamonds(1630);
	Buy(ShopType::Recharge, 2);
	ExpectDiamonds(1960);
}

TEST_F(Deliveries, NothingIsTakenOrGivenForABadRowTotalOrAnswer) {
	EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 987654));
	EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 400, 214748365)->Pay()); // 4 in 32 bits
	int timber = Has(Timber);
	PurchaseDropModule::PurchaseDrop(ShopType::Package, 1, 1, true); // costs money, has no order
	EXPECT_EQ(Has(Timber), timber);
	{
		ChangedRows empty(CSV::system_mall_diamond_def::ms_table, R"([{"id": 400, "drop_id": 0}])");
		EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 400)->Pay());
	}
	int draughts = Has(Draught);
	Online::Do("spoil /pay/consumeGoods code 500");
	Buy(ShopType::Diamond, 400);
	EXPECT_EQ(Has(Draught), draughts);
	ExpectDiamonds(1000);
}

TEST_F(Deliveries, TheBankKeepsTheServiceInStep) {
	auto step = [](void (*action)(std::function<void()>)) {
		action([] {});
		PlayHand().Do("wait 0.1");
	};
	for (int i = 0; i < 6; i++) step(PiggyBank::Deposit);
	ExpectDiamonds(500);
	Online::Do("spoil /pay/withdraw code 20000");
	step(PiggyBank::TakeOut);
	ExpectDiamonds(500);
	step(PiggyBank::TakeOut);
	Return();
	ExpectDiamonds(600);
	EXPECT_EQ(ShopRecords::Device().SaveDiamondNum, 400);
	step(PiggyBank::ClaimInterest);
	int after = Online::Diamonds();
	EXPECT_THAT(after, testing::AnyOf(608, 616, 624));
	step(PiggyBank::ClaimInterest);
	ExpectDiamonds(after);
}

TEST_F(Deliveries, TheServicePaysTheCardsOwnerOnceADay) {
	auto claim = [] {
		Account().Vip = {.IsBuyVIP = true};
		VIPGift::Claim([] {});
		Game::Pass(0.1);
	};
	claim();
	ExpectDiamonds(1000);
	Account().Vip = {};
	Buy(ShopType::VIP, 1300);
	claim();
	claim();
	ExpectDiamonds(1060);
}

TEST_F(Deliveries, TheDayShopHasItsGiftAndEightOthers) {
	ShopData &shops = *GameInfoData::Me->shopData;
	shops.Init();
	for (auto *list : {&shops.DayShops, &shops.WeekShops}) EXPECT_EQ(list->size(), 9u);
	EXPECT_EQ(std::ranges::count(shops.DayShops, 200, [](auto &one) { return one->ShopID; }), 1);
	for (auto [times, price] : {std::pair(0, 0), {1, 50}, {3, 50}, {4, 100}, {33, 550}, {34, 600}, {100, 600}})
		EXPECT_EQ(ShopData::GetRefreshPrice(times), price);
}

TEST_F(Deliveries, ARecoveredPageOrChestHoldsWhatWasPaidFor) {
	NewLimitStoreData::newLimitStoreData_V3->Buy(3);
	PayMoney();
	Return();
	EXPECT_THAT(NewLimitStoreData::OfGame().purchasedIndexList, testing::ElementsAre(3));
	for (auto [type, id] : NewLimitStoreData::newLimitStoreData_V3->goodsDic[3])
		EXPECT_EQ(PurchaseDropModule::GetBuyNum(type, id), 1);

	Purchase::Of(ShopType::Chest, 2)->Pay();
	PayMoney();
	Return();
	int multiple = (Online::Diamonds() - 1000) / 40;
	EXPECT_THAT(multiple, testing::AnyOf(1, 2, 5));
	EXPECT_EQ(Has({1, 20001}), 3 * multiple);
	EXPECT_EQ(Has(Items::Diamond), Online::Diamonds());
	EXPECT_EQ(NewLimitStoreData::OfGame().GetChestInventory(2), 2);
	EXPECT_EQ(NewLimitStoreData::OfGame().NavigationOrder, 1);
}

TEST_F(Deliveries, TheMerchantsPriceRisesBeyondHisPool) {
	Counts counts;
	int week = 0;
	Merchant parrot{1009, &counts, nullptr, &week};
	parrot.UpdataShowBuyTimes();
	const auto &stone = *Merchant::Row::Get(31);
	Give({509, 10074}, 12);
	Give({1, 10004}, 100);
	EXPECT_TRUE(parrot.Exchange(stone, 5));
	EXPECT_TRUE(parrot.IsBeyondPool(*Merchant::Row::Get(32)));
	EXPECT_FALSE(parrot.Exchange(stone, 1)); // two biscuits would have done before
	week--;
	parrot.UpdataShowBuyTimes();
	EXPECT_TRUE(parrot.Exchange(stone, 1));
	EXPECT_EQ(Has({509, 20011}), 6);
}

TEST_F(Deliveries, TheRaftRewardsTheTwentiethAndFortiethCast) {
	SalvageDraw raft(*CSV::lucky_draw::Get(2));
	Salvage &record = SalvageDraw::Record();
	EXPECT_FALSE(raft.Draw(10));
	Give(SilverHook, 30);
	record.count = 15;
	for (auto [count, pets, chests] : {std::tuple(25, 1, 0), {35, 1, 0}, {5, 1, 1}}) {
		EXPECT_EQ(raft.Draw(10)->drops.size(), 10u);
		EXPECT_EQ(std::tuple(record.count, record.RarePetNum, record.GrandPrizeNum), std::tuple(count, pets, chests));
	}
	EXPECT_EQ(Has({500, 502}), 30);
	EXPECT_EQ(record.todayCount, 3);
	EXPECT_EQ(SalvageDraw::DrawRarePet().size(), 1u);
	SalvageDraw::OpenChests();
	EXPECT_EQ(Has({505, 16011}), 1);
	double sum = 0;
	for (int group = SalvageDraw::Rare; group <= SalvageDraw::Common; group++)
		for (int i = 0; i < raft.Of(group).ids.size(); i++) sum += raft.Chance(group, i);
	EXPECT_NEAR(sum, 100, 0.001);
}

} // namespace
