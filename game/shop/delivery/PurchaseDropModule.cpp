/*
 * Keeps count of purchases in lists of records, one record to a pair of type and id: a list for
 * the account in FileSaveData, and lists for the present game and for today in PlayerData. Lookups
 * share Find, and counting goes through Add, which makes the record at the first purchase. The
 * three setters do not call one another, so a purchase that matters to several counts needs a call
 * for each.
 */
#include "game/shop/delivery/PurchaseDropModule.h"

#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/ShopTypes.h"

#include <algorithm>

Global<Signal<int, int>> PurchaseDropModule::delivered;

static auto Find(Records<ShoppingInformation> &purchases, int ShopType, int ShopID) {
	return std::find_if(purchases.begin(), purchases.end(),
	                    [=](auto &shop) { return shop->ShopType == ShopType && shop->ShopID == ShopID; });
}

int PurchaseDropModule::GetBuyNum(int ShopType, int ShopID) {
	auto &purchases = FileSaveData::Me->GProperty.shopInfoList;
	auto shop = Find(purchases, ShopType, ShopID);
	if (shop != purchases.end()) return (*shop)->Num;
	// Goods without a record may still have come inside a bought package. The bool becomes 1
	// however often that package was bought; a record of their own, even with a Num of 0, is
	// answered before this.
	return std::any_of(purchases.begin(), purchases.end(), [=](auto &package) {
		auto holds = ShopTypeRow::Of(package->ShopType).holds;
		return holds && holds(package->ShopID, ShopType, ShopID);
	});
}

bool PurchaseDropModule::IsFirstBuyShop(int ShopType, int ShopID) {
	auto &purchases = FileSaveData::Me->GProperty.shopInfoList;
	return Find(purchases, ShopType, ShopID) == purchases.end();
}

static int Count(Records<ShoppingInformation> &purchases, int ShopType, int ShopID) {
	auto shop = Find(purchases, ShopType, ShopID);
	return shop == purchases.end() ? 0 : (*shop)->Num;
}

// A known pair only gains in Num: 2 pieces and 3 more make 5, and the record keeps the day of its
// first purchase.
static void Add(Records<ShoppingInformation> &purchases, ShoppingInformation purchase) {
	auto shop = Find(purchases, purchase.ShopType, purchase.ShopID);
	if (shop == purchases.end())
		purchases.push_back(std::make_shared<ShoppingInformation>(purchase));
	else
		(*shop)->Num += purchase.Num;
}

int PurchaseDropModule::GetExpendsBuyNum(int ShopType, int ShopID) {
	return Count(PlayerData::Me->ThisFileShopInfo->shopInfoList, ShopType, ShopID);
}

// The day in the records is not compared here, so the answer holds for today only while
// DayShopList has no older records.
int PurchaseDropModule::GetToDayBuyNum(int ShopType, int ShopID) {
	return Count(PlayerData::Me->ThisFileShopInfo->DayShopList, ShopType, ShopID);
}

void PurchaseDropModule::SetShopInfo(int ShopType, int ShopID, int ShopNum) {
	Add(FileSaveData::Me->GProperty.shopInfoList, {ShopType, ShopID, ShopNum});
}

void PurchaseDropModule::SetExpendsShopInfo(int ShopType, int ShopID, int ShopNum) {
	Add(PlayerData::Me->ThisFileShopInfo->shopInfoList, {ShopType, ShopID, ShopNum, TimeFormat::GetNowDay()});
}

void PurchaseDropModule::SetDayBuyShopData(int ShopType, int ShopID, int ShopNum) {
	Add(PlayerData::Me->ThisFileShopInfo->DayShopList, {ShopType, ShopID, ShopNum, TimeFormat::GetNowDay()});
}

bool PurchaseDropModule::IsHaveSameShopByOtherWay(int ShopType, int ShopID) {
	auto &got = PlayerData::Me->ThisFileShopInfo->OtherWayshopInfoList;
	return Find(got, ShopType, ShopID) != got.end();
}

// Drops the record with its whole Num. Packages keep theirs, so GetBuyNum can still say 1
// afterwards.
void PurchaseDropModule::DeleteShopNote(int ShopType, int ShopID) {
	auto &purchases = FileSaveData::Me->GProperty.shopInfoList;
	auto shop = Find(purchases, ShopType, ShopID);
	if (shop != purchases.end()) purchases.erase(shop);
}
