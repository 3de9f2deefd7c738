/*
 * Turns bought goods into items, rights and counts, in a different way for each kind of shop.
 * Deliver picks the function through ShopTypeRow and passes the goods and the number of pieces.
 * Plain contents end in Item or Drop, while Recommended and the bundles of the holiday mall send
 * the goods inside back through PurchaseDropModule::ToDrop. Some functions also note the purchase
 * against its limit, and some leave the count unnamed because they give their goods once.
 */
#include "game/shop/delivery/Grants.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/EnterGameModule.h"
#include "tables/holiday_mall.h"

using namespace LimitType;
using namespace ShopRecords;

void Grants::Item(int type, int id, int count) {
	// Type 0 marks an empty place, which gives nothing.
	if (type == 0) return;
	// Asked before the item is added; afterwards a new lasting item would be owned too and its
	// hint would be left out.
	bool isRepeat = ItemLimits::IsOwnedForGood(type, id); // he was told that he does not get it twice
	DropModule::AddDropProp(type, id, count, DropPropWay::商品购买);
	if (!isRepeat) DropModule::ShowHint(type, id, count);
}

void Grants::Parts(const Goods &goods, int) {
	for (const Goods::Part &part : goods.parts) Item(part.type, part.id, part.count);
}

void Grants::Drop(const Goods &goods, int count) {
	// The count goes into a single analysis of the drop. Goods without a drop give nothing.
	if (goods.drop) DropModule::AddDropProp(DropModule::AnalysisDrop(goods.drop, float(count), 0));
}

void Grants::FirstPayment(const Goods &goods, int) {
	Account().functionAccess.InitialDropIDList.push_back(goods.drop);
	EnterGameModule::PurchaseDrop(goods.drop);
}

void Grants::VIPCard(const Goods &card, int) {
	Account().Vip.IsBuyVIP = true;
	Account().Vip.BuyVIPTime = AsText(PlayerData::Me->WorldInfo->TheWorldTimeLong);
	GameShop().GetGiftNum = 1;
	// Comes after IsBuyVIP is set, so that the islands are updated with the card already in force.
	IslandsPlunder::IslandsPlunder::Instance->UpateIslands();
	Drop(card, 1);
}

/// Each chest has a roll of its own.
static void OpenCaveChests(const Goods &chest, int count) {
	Records<PropInfo> found = DropModule::AnalysisDropTimes(chest.drop, count);
	DropModule::AddDropProp(found, true, 1);
	// The panel only shows what was found; the items are added before, and so they are kept even
	// if it does not open.
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(found);
}

void Grants::OfDiamondShop(const Goods &goods, int count) {
	constexpr int SmallCaveChest = 101, LargeCaveChest = 100;
	if (goods.limitType == ByWeek) ActivityRecord::SetWeekShopBuyTimes(goods.type, goods.id, count);
	if (goods.limitType == ByDay) ActivityRecord::SetTodayShopBuyTimes(goods.type, goods.id, count);
	if (goods.id == SmallCaveChest || goods.id == LargeCaveChest)
		OpenCaveChests(goods, count);
	else
		Drop(goods, count);
}

void Grants::Package(const Goods &goods, int count) {
	GameShop().GetGiftIDList.push_back(goods.id);
	Parts(goods, count);
}

bool Grants::IsArcaneBoost(const Goods &goods) {
	constexpr int Boosts[] = {5001, 5002};
	return goods.type == ShopType::SmallMall && Util::ArrayContain(Boosts, goods.id);
}

void Grants::OfSmallShop(const Goods &goods, int count) {
	// Record leaves the small shops out, so this is where their purchases are counted for the
	// game.
	if (goods.limitType == ByAccount || goods.limitType == ByGame)
		PurchaseDropModule::SetExpendsShopInfo(goods.type, goods.id, count);
	if (goods.limitType == ByDay) PurchaseDropModule::SetDayBuyShopData(goods.type, goods.id, count);
	// The boosts have no drop to give: they add hours to the warehouse and need a message of their
	// own.
	if (!IsArcaneBoost(goods)) return Drop(goods, count);
	Entry::ArcaneWeaponWarehouse::AddHours(goods.id, count);
	Toast(Words::Bought);
}

void Grants::OfHolidayMall(const Goods &goods, int count) {
	constexpr int Bundles[] = {302, 306}; ///< hold other goods in the place of items
	const auto &row = *CSV::holiday_mall::Get(goods.id);
	FestivalModule::CountPurchase(goods.id, count);
	const int *choice = GameInfoData::Me->festival->OptionalDic.Find(AsText(goods.id));
	// The choice is an index into three columns that run in step: with 3 optional items, 0 to 2
	// are valid. Without a valid choice the optional item is left out and the fixed parts still
	// come.
	if (choice && *choice >= 0 && *choice < row.optional_items_type().size())
		Item(row.optional_items_type()[*choice], row.optional_items_id()[*choice], row.optional_items_num()[*choice]);
	bool isBundle = Util::ArrayContain(Bundles, goods.id);
	for (const Goods::Part &part : goods.parts) {
		// The product is made in 64 bits: 50,000 pieces bought 50,000 times are 2,500,000,000,
		// more than a 32-bit int holds.
		if (!isBundle)
			Item(part.type, part.id, NumFormat::Count(int64_t(part.count) * count));
		else if (part.mallType && part.mallType != ShopType::Package)
			PurchaseDropModule::ToDrop(part.mallType, part.mallID, 1, true);
	}
}

void Grants::Recommended(const Goods &goods, int count) {
	if (goods.limitType == ByDay) PurchaseDropModule::SetDayBuyShopData(goods.type, goods.id, count);
	for (const Goods::Part &part : goods.parts) {
		// The goods inside are delivered without being told of, since the recommendation itself is
		// announced. Their count is the part's own, not the number bought.
		if (part.mallType)
			PurchaseDropModule::ToDrop(part.mallType, part.mallID, part.count, false);
		else
			Item(part.type, part.id, part.count);
	}
}

void Grants::MonthCard(const Goods &card, int) {
	// The card is delivered first, so that the islands are updated with it in force.
	MonthCardManager::Deliver(card.id);
	IslandsPlunder::IslandsPlunder::Instance->UpateIslands();
}

void Grants::Chest(const Goods &chest, int) { NewLimitStoreData::OfGame().BuyChest(chest.id); }
void Grants::BlindBox(const Goods &box, int) { NewLimitStoreData::newLimitStoreData_V3->BuySuccess(box.id); }
