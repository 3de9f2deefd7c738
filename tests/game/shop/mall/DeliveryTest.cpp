/*
 * Buys goods from the shop's tables and checks that the saved account, the items and the diamonds
 * of game and service agree afterwards. A test usually puts a few rows of its own into a table,
 * buys through Buy or hands goods straight to PurchaseDropModule, and may call Return so that the
 * result is read after a new entry. Refunds and refused or repeated answers come from Online.
 * Shelves ties the shop types to their tables for the two tests that walk through the shipped
 * rows.
 */
#include "engine/base/Texts.h"
#include "game/config/TableRows.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/Festival.h"
#include "game/save/GameInfoData.h"
#include "game/save/SlotSave.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/Stock.h"
#include "game/ui/LoadPanel.h"
#include "tables/gift_pack.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/small_mall.h"
#include "tables/system_first_pay_def.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_authority_function_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/shop/mall/Shopping.h"

using ShopRecords::Account;

namespace {

// Type and id, the same numbers that the made-up rows below use, so Has can count what such a row
// delivers.
constexpr ItemKind Timber{1, 10002}, Draught{1, 10081}, Rope{1, 10017};

/// The tables of goods but for the cards and the limited stores, which keep their own counts.
constexpr std::pair<int, const char *> Shelves[] = {{ShopType::FirstPay, "system_first_pay_def"},
                                                    {ShopType::Function, "system_mall_function_def"},
                                                    {ShopType::VIP, "system_vip_function_def"},
                                                    {ShopType::Diamond, "system_mall_diamond_def"},
                                                    {ShopType::Appearance, "system_mall_appear_def"},
                                                    {ShopType::Recharge, "system_recharge_diamond_def"},
                                                    {ShopType::LimitTime, "system_limit_time_content"},
                                                    {ShopType::GiftPack, "gift_pack"},
                                                    {ShopType::Package, "system_mall_package_def"},
                                                    {ShopType::Holiday, "holiday_package_def"},
                                                    {ShopType::SmallMall, "small_mall"},

                                                    {ShopType::Recommended, "recommend_commodity_def"}};

// The name has to be that of an existing table, since the result of FindTable is used unchecked.
std::vector<int> IDsOf(const char *table) {
	std::vector<int> ids;
	const CSV::TableRows *rows = CSV::FindTable(table)->Rows();
	for (size_t i = 0; i < rows->Size(); i++) ids.push_back(rows->Row(i)->id());
	return ids;
}

class Deliveries : public Shopping {};

class EveryShippedGood : public Shopping, public testing::WithParamInterface<size_t> {};

// Goes through a whole table in one game without starting over, with enough of each currency in
// hand. A buy count other than 1 means that an article was not delivered, or that its id was
// counted before.
TEST_P(EveryShippedGood, CanBeBought) {
	Do("diamonds 100000");
	Give({505, 16003}, 1000);
	Give({PropType::Points, 201}, 1000); // of research
	auto [type, table] = Shelves[GetParam()];
	for (int id : IDsOf(table)) {
		Buy(type, id);
		ASSERT_EQ(PurchaseDropModule::GetBuyNum(type, id), 1) << table << " " << id;
		// The game keeps its own number of diamonds, which must match the service's after each
		// purchase and not only at the end.
		ASSERT_EQ(Has(Items::Diamond), Online::Diamonds()) << table << " " << id;
		LoadPanel::ClearPanel();
	}
}
// One case for each entry of Shelves, so a table added there is tested without a change here.
INSTANTIATE_TEST_SUITE_P(Tables, EveryShippedGood, testing::Range<size_t>(0, std::size(Shelves)));

// Compares the whole saved account as text. A kind that does nothing fails at the first check, and
// one whose revocation leaves anything behind fails at the second.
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

// The bundle holds 7 diamonds of its own and two other goods, the card 1300 and the right 1001.
// The card brings 50 more, so 1000 becomes 1057, and the refund of the one order must take back
// all of it.
TEST_F(Deliveries, GoodsInsideGoodsAreCreditedListedAndTakenBack) {
	int id = (*CSV::recommend_commodity_def::ms_table.begin()).id();
	ChangedRows bundle(CSV::recommend_commodity_def::ms_table,
	                   Format(R"([{"id": {0}, "price_type": 0, "price": 6, "type": 0, "limit_type": 1,
		"res_type": [200, 0, 0], "res_id": [200, 0, 0], "res_num": [7, 1, 1], "mall_type": [0, 3, 2], "mall_id": [0, 1300, 1001]}])",
	                          id));
	Buy(ShopType::Recommended, id);
	ExpectDiamonds(1057);
	Return();
	EXPECT_EQ(Login().ShopList.size(), 2u);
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
	// The key carries the shop type and the id, here 2 and 1001. Only this article may go at the
	// next entry, and the 50 diamonds that came with the card stay as well.
	Online::Do("refund Keldmoor_2_1001_Game");
	Return();
	EXPECT_EQ(Account().functionAccess.PetHouseLimit, 0);
	EXPECT_THAT(Account().RoleList, testing::Contains(3));
	EXPECT_TRUE(Account().Vip.IsBuyVIP);
	ExpectDiamonds(1050);
}

// The type alone does not decide: among the Function goods 1010 stays while 1000 and 1011 can go,
// and LimitTime has both outcomes too.
TEST_F(Deliveries, WhatCanBeTakenBack) {
	Login().ShopList["Keldmoor_2_1011_Game"] = 1;
	const std::tuple<int, int, bool> cases[] = {
	    {ShopType::Function, 1000, true},   {ShopType::Function, 1010, false}, {ShopType::Function, 1011, true},
	    {ShopType::Diamond, 400, false},    {ShopType::LimitTime, 1, false},   {ShopType::LimitTime, 999, true},
	    {ShopType::Package, 1300, true},    {ShopType::Package, 1400, false},  {ShopType::Holiday, 2, false},
	    {ShopType::SmallMall, 2020, false}, {ShopType::Recommended, 16, true}};
	for (auto [type, id, isRevocable] : cases)
		EXPECT_EQ(PurchaseDropModule::IsCanDelete(type, id), isRevocable) << type << " " << id;
}

// The role given directly counts as a purchase of article 1100, and giving it again does not raise
// that count. The sixth talent is not added.
TEST_F(Deliveries, ARoleCountsAsBoughtOnceAndATalentComesFiveTimes) {
	for (int i = 0; i < 6; i++) {
		PurchaseDropModule::DispensedPurchaseShop(PropType::Role, 3);
		PurchaseDropModule::DispensedPurchaseShop(PropType::GameTalent, 1);
	}
	EXPECT_EQ(PurchaseDropModule::GetBuyNum(ShopType::Function, 1100), 1);
	EXPECT_EQ(ShopRecords::GameShop().TalentList.size(), 5u);
}

// The first purchase brings 630 and the second 330. The extra is thus 300, less than the whole
// second amount, so only a part of what is bought is doubled.
TEST_F(Deliveries, OnlyTheFirstTopUpIsDoubled) {
	Buy(ShopType::Recharge, 2);
	ExpectDiamonds(1630);
	Buy(ShopType::Recharge, 2);
	ExpectDiamonds(1960);
}

TEST_F(Deliveries, NothingIsTakenOrGivenForABadRowTotalOrAnswer) {
	EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 987654));
	// At 20 apiece the total is 4294967300, which is 4 more than 32 bits can hold. The sum has to
	// be worked out in a wider type, or the order would pass as one for 4 diamonds.
	EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 400, 214748365)->Pay()); // 4 in 32 bits
	int timber = Has(Timber);
	PurchaseDropModule::PurchaseDrop(ShopType::Package, 1, 1, true); // costs money, has no order
	EXPECT_EQ(Has(Timber), timber);
	{
		// The changed row lasts for this block only, because article 400 is bought below with its
		// real contents.
		ChangedRows empty(CSV::system_mall_diamond_def::ms_table, R"([{"id": 400, "drop_id": 0}])");
		EXPECT_FALSE(Purchase::Of(ShopType::Diamond, 400)->Pay());
	}
	int draughts = Has(Draught);
	// The service refuses the payment, so neither the goods nor the price may move.
	Online::Do("spoil /pay/consumeGoods code 500");
	Buy(ShopType::Diamond, 400);
	EXPECT_EQ(Has(Draught), draughts);
	ExpectDiamonds(1000);
}

TEST_F(Deliveries, TheBankKeepsTheServiceInStep) {
	// The wait lets the service answer before the next step, as the actions return at once.
	auto step = [](void (*action)(std::function<void()>)) {
		action([] {});
		PlayHand().Do("wait 0.1");
	};
	for (int i = 0; i < 6; i++) step(PiggyBank::Deposit);
	ExpectDiamonds(500);
	// A refused withdrawal must leave the bank as it was. The next one succeeds and moves 100,
	// which leaves 400 in the bank.
	Online::Do("spoil /pay/withdraw code 20000");
	step(PiggyBank::TakeOut);
	ExpectDiamonds(500);
	step(PiggyBank::TakeOut);
	Return();
	ExpectDiamonds(600);
	EXPECT_EQ(System().SaveDiamondNum, 400);
	step(PiggyBank::ClaimInterest);
	int after = Online::Diamonds();
	// The interest on the 400 is 8, 16 or 24, so the sum is read and not fixed in advance. The
	// second claim must add nothing to it.
	EXPECT_THAT(after, testing::AnyOf(608, 616, 624));
	step(PiggyBank::ClaimInterest);
	ExpectDiamonds(after);
}

TEST_F(Deliveries, TheServicePaysTheCardsOwnerOnceADay) {
	auto claim = [] {
		// Writes the card anew before each claim, which wipes out what the game remembers of an
		// earlier one. Whether a gift is paid is then up to the service: it pays nothing to an
		// account that only says it has the card.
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
	// 50 with the purchase and 10 for the first claim, while the second claim on the same day adds
	// nothing.
	ExpectDiamonds(1060);
}

// Every row in the cases is made to bring five ropes, so one check fits shelves that describe
// their contents in different ways.
TEST_F(Deliveries, TheKindsWithoutAPageGiveWhatTheirRowsSay) {
	ChangedRows first(CSV::system_first_pay_def::ms_table, R"([{"id": 100, "drop_id": 91402}])");
	ChangedRows offers(CSV::system_limit_time_content::ms_table,
	                   R"([{"id": 1, "drop_id": 91402, "goods_type": 1}, {"id": 2, "drop_id": 91402}])");
	ChangedRows packs(CSV::gift_pack::ms_table,
	                  R"([{"id": 90, "pack_name": "A", "price": 6, "pack_drop": 91402, "buy_limit_time": 2}])");
	ChangedRows feasts(
	    CSV::holiday_package_def::ms_table,
	    R"([{"id": 90, "name": "A", "price": 6, "drop_type": [1], "drop_id": [10017], "drop_quantity": [5]}])");
	ChangedRows stalls(CSV::holiday_mall::ms_table, R"([
		{"id": 90, "name": "A", "price": 6, "limit_type": -1, "item_type": [1], "item_id": [10017], "item_quantity": [2],
			"optional_items_type": [1, 1], "optional_items_id": [10002, 10017], "optional_items_num": [1, 3]},
		{"id": 302, "shop_id": 0, "name": "B", "price": 6, "limit_type": -1, "item_type": [1, 1], "item_id": [10017, 10017], "item_quantity": [99, 99],
			"mall_type": [10, 9], "mall_id": [90, 1]}])");
	// Chooses the second of the optional items, counted from 0: three ropes, which make five with
	// the two fixed ones. The first would have been a piece of timber.
	GameInfoData::Me->festival->OptionalDic["90"] = 1;
	// The order counts for the gift pack, which may be bought twice: it can be delivered again
	// after the first purchase and not after the second. Article 302 lists 198 ropes of its own
	// but gives only the five from the goods inside it.
	const struct {
		int type, id, rope;
		bool isSoldAgain;
	} cases[] = {{ShopType::FirstPay, 100, 5, false},  {ShopType::LimitTime, 1, 5, false},
	             {ShopType::LimitTime, 2, 5, true},    {ShopType::GiftPack, 90, 5, true},
	             {ShopType::GiftPack, 90, 5, false},   {ShopType::Holiday, 90, 5, true},
	             {ShopType::HolidayMall, 90, 5, true}, {ShopType::HolidayMall, 302, 5, true}};
	for (auto [type, id, rope, isSoldAgain] : cases) {
		SCOPED_TRACE(Goods::ProductKey(type, id));
		int before = Has(Rope), bought = PurchaseDropModule::GetBuyNum(type, id);
		Buy(type, id);
		EXPECT_EQ(Has(Rope), before + rope);
		EXPECT_EQ(PurchaseDropModule::GetBuyNum(type, id), bought + 1);
		EXPECT_EQ(PurchaseDropModule::CanDeliver(type, id), isSoldAgain);
	}
}

TEST_F(Deliveries, WhatCostsNoMoneyIsDeliveredCountsAsNoPaymentAndStays) {
	ChangedRows offers(
	    CSV::recommend_commodity_def::ms_table,
	    R"([{"id": 90, "name": "A", "price_type": 1, "price": 10, "limit_num": 1, "res_type": [404], "res_id": [2], "res_num": [1]}])");
	ChangedRows wares(CSV::small_mall::ms_table,
	                  R"([{"id": 90, "name": "A", "price_type": 2, "price": 10, "limit_num": 1, "drop_id": 95001}])");
	// If orders were not guarded, the deliveries below would prove nothing about goods that have
	// none.
	ASSERT_TRUE(OrderRecords::IsGuarded());
	Buy(ShopType::Recommended, 90);
	Buy(ShopType::SmallMall, 90);
	Buy(ShopType::Holiday, 1); // for money, but its price is 0
	Return();
	EXPECT_THAT(Account().HeadframeList, testing::Contains(2));
	EXPECT_THAT(Account().SkinList, testing::Contains(1));
	EXPECT_EQ(PurchaseDropModule::GetExpendsBuyNum(ShopType::Holiday, 1), 1);
	// Not even the article priced in money counts as a payment, as its price is 0.
	EXPECT_EQ(System().RechargeAmount, 0);
	ExpectDiamonds(990);
}

TEST_F(Deliveries, AnOrderIsSavedOnceAndWholeWithTheGoodsInsideIt) {
	ChangedRows offers(CSV::recommend_commodity_def::ms_table, R"([{"id": 90, "name": "A", "price": 6, "limit_type": -1,
		"res_type": [0, 1], "res_id": [0, 10081], "res_num": [1, 2], "mall_type": [9, 0], "mall_id": [1, 0]}])");
	int timber = Has(Timber), draughts = Has(Draught);
	// Finishes any save still under way, so that the folder read next is the one in use before the
	// order.
	SlotSave::End();
	int folder = FileSaveData::Me->FolderOf(0);
	// The order has to be known before its goods are dropped. The loop then brings the same answer
	// twice, and the second may deliver nothing.
	OrderRecords::AddProcessingOrders("order");
	for (int answer = 0; answer < 2; answer++)
		PurchaseDropModule::PurchaseDrop(ShopType::Recommended, 90, "order", 1, true);
	SlotSave::End();
	// A save changes to the twin folder, so two saves would have led back to the first. The twin
	// shows that the order and all its goods went into a single one.
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), FileSaveData::TwinOf(folder));
	Return();
	EXPECT_TRUE(OrderRecords::OrderIsUse("order"));
	EXPECT_EQ(Has(Timber), timber + 50);
	EXPECT_EQ(Has(Draught), draughts + 2);
}

TEST_F(Deliveries, GoodsInsideOthersComeAlsoWhenTheirOwnShelfIsEmpty) {
	// The parcel is bought until its own stock is out. Inside the other article it must still
	// bring its 50 timber, because only the stock of the article being sold counts.
	constexpr int BuildersParcel = 1, SettlingIn = 17;
	while (!Stock::Of(*Goods::Find(ShopType::Package, BuildersParcel)).IsOut()) Buy(ShopType::Package, BuildersParcel);
	int timber = Has(Timber);
	Buy(ShopType::Recommended, SettlingIn);
	EXPECT_EQ(Has(Timber), timber + 50);
}

// A rule for the shipped tables themselves, so a new row can break this test without any change to
// the code. The roles are bound more tightly still, to the Function shelf alone.
TEST_F(Deliveries, DiamondsRolesAndRightsLieOnlyInGoodsThatCostMoney) {
	for (auto [type, table] : Shelves) {
		for (int id : IDsOf(table)) {
			Goods goods = *Goods::Find(type, id);
			// A price of 0 counts as free even when the price type is money.
			bool costsMoney = goods.priceType == PriceType::Money && goods.price > 0;
			for (const Goods::Part &part : goods.Contents()) {
				EXPECT_TRUE(costsMoney || (part.type != PropType::Diamond && part.type != PropType::Right))
				    << table << " " << id;
				EXPECT_TRUE(type == ShopType::Function || part.type != PropType::Role) << table << " " << id;
			}
		}
	}
}

} // namespace
