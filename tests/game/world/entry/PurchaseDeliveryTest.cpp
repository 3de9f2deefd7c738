/*
 * Checks that purchases reach the bag once and are withdrawn only on good grounds. Purchases are
 * kept with the account in FileSaveData, while each game notes in PlayerData what it has received,
 * so the same calls can run on every entry without giving anything twice. The tests buy goods, run
 * a delivery repeatedly and compare the bag and the list of purchases. The last test takes the
 * opposite way, from a list of the game service back to what the account may keep.
 */
#include "game/world/entry/PurchaseDelivery.h"
#include "engine/base/Texts.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/festivals/Festival.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ShoppingInformation.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/small_mall.h"
#include "tables/system_mall_package_def.h"
#include "tests/game/items/ItemWorld.h"

namespace {

class PurchaseDeliveryTest : public ItemWorld {
protected:
	// One drop with two parts, 2 of item 10 and 50 diamonds. Minimum and maximum are equal, so the
	// numbers are not left to chance and the bag can be compared exactly.
	OnlyRows drops{CSV::drop_def::ms_table, R"([
		{"id": 500, "item_type": [1, 200], "item_id": [10, 1], "min_item_num": [2, 50], "max_item_num": [2, 50],
			"min_rand_pos": [0, 0], "max_rand_pos": [10000, 10000]}])"};

	GameProperty &Account() { return FileSaveData::Me->GProperty; }
	// Notes a purchase with the account and delivers nothing; the goods come only when
	// PurchaseDelivery runs.
	void Buy(int type, int id) {
		Account().shopInfoList.push_back(
		    std::make_shared<ShoppingInformation>(ShoppingInformation{.ShopType = type, .ShopID = id, .Num = 1}));
	}
};

// Counts how often a drop was bought against how often this game had it. Two purchases of 500 give
// 2 x 2 = 4, a repeated call gives nothing, and a third purchase brings the bag to 6.
TEST_F(PurchaseDeliveryTest, EveryGameGetsWhatWasBoughtAsOften) {
	Account().functionAccess.InitialDropIDList = {500, 900, 500}; // 900 is no drop yet
	PurchaseDelivery::InitPurchaseDrop();
	EXPECT_EQ(Text(), "1:10x4") << "diamonds belong to the account";
	PurchaseDelivery::InitPurchaseDrop();
	EXPECT_EQ(Text(), "1:10x4");
	Account().functionAccess.InitialDropIDList.push_back(500);
	PurchaseDelivery::InitPurchaseDrop();
	EXPECT_EQ(Text(), "1:10x6");
	// The unknown 900 is not noted as delivered, so it still counts as outstanding.
	EXPECT_EQ(PlayerData::Me->InitialPurchaseDrop, (std::vector{500, 500, 500}));
}

// Each shop type reads its own table: 9 the system packages, 10 the holiday packages, 11 the small
// mall and 12 the holiday mall. Ids 1 to 3 are bought in each, which mixes goods that are
// delivered with rows that give nothing and ids that have no row.
TEST_F(PurchaseDeliveryTest, GoodsComeOnceAndUnknownOnesAreForgotten) {
	OnlyRows packages(CSV::system_mall_package_def::ms_table, R"([
		{"id": 1, "package_type": 1, "item_type": [1, 200, 401], "item_id": [11, 1, 5], "item_quantity": [3, 9, 1]},
		{"id": 2, "item_type": [1], "item_id": [12], "item_quantity": [1]}])");
	OnlyRows holidays(CSV::holiday_package_def::ms_table, R"([
		{"id": 1, "package_type": 1, "drop_type": [1], "drop_id": [13], "drop_quantity": [1]}, {"id": 2}])");
	OnlyRows malls(CSV::small_mall::ms_table, R"([{"id": 1, "drop_id": 500}, {"id": 2, "limit_type": 1}])");
	OnlyRows goods(CSV::holiday_mall::ms_table, R"([
		{"id": 1, "optional_items_type": [1, 1], "optional_items_id": [20, 21], "optional_items_num": [1, 1],
			"item_type": [1], "item_id": [22], "item_quantity": [1]},
		{"id": 2, "optional_items_type": [1], "optional_items_id": [23], "optional_items_num": [1],
			"item_type": [1], "item_id": [24], "item_quantity": [1]},
		{"id": 302, "optional_items_type": [1], "optional_items_id": [25], "optional_items_num": [1],
			"item_type": [1], "item_id": [26], "item_quantity": [1]}])");
	// The value is an index into the optional items, counted from 0. Good 1 therefore brings item
	// 21 and not 20, besides its fixed item 22. Good 2 brings only its fixed item 24.
	GameInfoData::Me->festival->OptionalDic["1"] = 1;
	GameInfoData::Me->festival->OptionalDic["2"] = -1; // nothing was chosen
	for (int type : {9, 10, 11, 12})
		for (int id : {1, 2, 3}) Buy(type, id);
	Buy(12, 302); // and that is nothing but a choice

	// What the bag must hold after both entries. Package 9/2 has no package type and gives
	// nothing, so item 12 is absent. The diamonds and the part of type 401 do not go into the bag
	// either.
	std::string once = "1:11x3 1:13x1 1:10x2 1:21x1 1:22x1 1:24x1";
	for (int entry = 0; entry < 2; entry++) {
		PurchaseDelivery::InitGiftPack();
		EXPECT_EQ(Text(), once);
		std::string known;
		for (auto &shop : Account().shopInfoList) known += Format("{0}/{1} ", shop->ShopType, shop->ShopID);
		// 9/3, 10/2, 10/3, 11/2 and 11/3 are struck off the account. Holiday goods stay, even 12/3
		// without a row and 12/302, whose choice is still open.
		EXPECT_EQ(known, "9/1 9/2 10/1 11/1 12/1 12/2 12/3 12/302 ");
	}
	// A choice made later is delivered at the next entry: index 0 is item 25. The fixed item 26 of
	// this good never comes.
	GameInfoData::Me->festival->OptionalDic["302"] = 0;
	PurchaseDelivery::InitGiftPack();
	EXPECT_EQ(Text(), once + " 1:25x1");
}

TEST_F(PurchaseDeliveryTest, OnlyAListOfTheGameServiceTakesThingsBack) {
	auto &login = FileSaveData::Me->GSystem.LoginCallBack;
	Account().Vip.IsBuyVIP = Account().functionAccess.NondestructiveResurrection = true;
	// No list has arrived yet, and that must not be taken for a list without purchases, so both
	// rights stay.
	PurchaseDelivery::DeleteShop();
	EXPECT_TRUE(Account().Vip.IsBuyVIP);
	login.HasShopList = true;
	login.ShopList["Keldmoor_3_1300_Game"] = 1;
	PurchaseDelivery::DeleteShop();
	EXPECT_TRUE(Account().Vip.IsBuyVIP);
	EXPECT_FALSE(Account().functionAccess.NondestructiveResurrection);
	// HasShopList stays true, so an empty list now means that nothing was bought, and the VIP
	// right goes too.
	login.ShopList.Clear();
	Account().SkinList = {2};
	// Looks in use are compared with the looks owned. Skin 2 and head frame 3 are in their lists
	// and stay on; home skin 4 is in none and falls back to 0.
	PlayerData::Me->ThisFileShopInfo->HeadframeList = {3};
	*PlayerData::Me->THisSkinInfo = {.HeroSkinID = 2, .HeroHeadFrameID = 3, .HomeSkinID = 4};
	PurchaseDelivery::DeleteShop();
	EXPECT_FALSE(Account().Vip.IsBuyVIP);
	SkinInfo &used = *PlayerData::Me->THisSkinInfo;
	EXPECT_TRUE(used.HeroSkinID == 2 && used.HeroHeadFrameID == 3 && used.HomeSkinID == 0) << "a look that is gone";
}

} // namespace
