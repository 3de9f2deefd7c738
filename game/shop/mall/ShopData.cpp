/*
 * Draws the daily and weekly goods from the table of the diamond shop and sells new draws for
 * diamonds. Goods with the full probability belong on the list in any case, while the others
 * compete for eight places. ResetShop makes a draw and CheckShop adds the certain goods it may
 * have left out, so the two run in that order. Init works on its own object, but the static
 * methods change the ShopData of the present game, which must exist by then.
 */
#include "game/shop/mall/ShopData.h"

#include "game/app/RandomUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShoppingInformation.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "tables/system_mall_diamond_def.h"

#include <algorithm>

namespace {

using Row = CSV::system_mall_diamond_def;
constexpr int Certain = 10000, MostRandom = 8, Passes = 11;

ShopData &OfGame() { return *GameInfoData::Me->shopData; }

bool IsListed(const Row &row, int type) { return row.goods_type() == type && row.is_disp() == 1; }

bool Lacks(const ShopData::Shops &shops, const Row &row) {
	return std::ranges::none_of(shops, [&](auto &shop) { return shop->ShopID == row.id(); });
}

// A row without goods counts as not sold out.
bool IsSoldOut(const Row &row) {
	auto goods = Goods::Find(ShopType::Diamond, row.id());
	return goods && Stock::Of(*goods).IsOut();
}

enum Turn { New, Known, SoldOut, Turns };

// Sold out outweighs the rest. With an empty `before` nothing is Known, so a first draw has only
// new and sold-out goods.
Turn TurnOf(const Row &row, const ShopData::Shops &before) {
	return IsSoldOut(row) ? SoldOut : Lacks(before, row) ? New : Known;
}

auto Entry(const Row &row) {
	return std::make_shared<ShoppingInformation>(ShoppingInformation{ShopType::Diamond, row.id()});
}

} // namespace

void ShopData::Init() {
	if (DayShops.empty()) ResetShop(DayShops, Day);
	if (WeekShops.empty()) ResetShop(WeekShops, Week);
	CheckShop(DayShops, Day);
	CheckShop(WeekShops, Week);
}

void ShopData::ResetShop(Shops &shops, int type, const Shops &before) {
	shops.clear();
	// Each turn gets eleven passes through the table: 0 to 10 take new goods, 11 to 21 known ones,
	// 22 to 32 those sold out. The draw ends early once eight random goods are in, so certain
	// goods of a later turn may be missing.
	for (int pass = 0, picked = 0; pass < Turns * Passes && picked < MostRandom; pass++) {
		for (const Row &row : Row::ms_table) {
			if (!IsListed(row, type) || !Lacks(shops, row) || TurnOf(row, before) != pass / Passes) continue;
			bool isCertain = row.appear_probablity() == Certain;
			// Chances are in ten-thousandths: a row with 2500 gets in about one time in four on
			// each pass, and about 96 times in 100 over eleven passes if there is room.
			if (!isCertain && (picked == MostRandom || RandomUtil::Range(1, Certain) >= row.appear_probablity()))
				continue;
			// Certain goods take none of the eight places.
			picked += !isCertain;
			shops.push_back(Entry(row));
		}
	}
}

void ShopData::CheckShop(Shops &shops, int type) {
	// Missing goods go to the front one by one, so several of them end up in reverse table order.
	for (const Row &row : Row::ms_table)
		if (IsListed(row, type) && row.appear_probablity() == Certain && Lacks(shops, row))
			shops.insert(shops.begin(), Entry(row));
}

ShopData::Shops ShopData::NormalShops(int type) {
	Shops shops;
	for (const Row &row : Row::ms_table)
		if (IsListed(row, type)) shops.push_back(Entry(row));
	return shops;
}

int ShopData::GetRefreshPrice(int Times) {
	constexpr int Step = 50, TimesAStep = 3, MostSteps = 12;
	// No earlier refresh means a free one. Refreshes 1 to 3 give 50, 4 to 6 give 100, and from 34
	// on the price stays at 12 * 50 = 600.
	return Times <= 0 ? 0 : std::min((Times - 1) / TimesAStep + 1, MostSteps) * Step;
}

void ShopData::ResetDayShop() { ResetShop(OfGame().DayShops, Day); }
void ShopData::ResetWeekShop() { ResetShop(OfGame().WeekShops, Week); }

static ShopData::Shops &ListOf(int type) { return type == ShopData::Day ? OfGame().DayShops : OfGame().WeekShops; }

bool ShopData::HasOthers(int type) {
	return std::ranges::any_of(
	    Row::ms_table, [type](const Row &row) { return IsListed(row, type) && TurnOf(row, ListOf(type)) == New; });
}

void ShopData::BringOthers(int type) {
	// A copy, because ResetShop clears the very list that it has to compare with.
	Shops before = ListOf(type);
	ResetShop(ListOf(type), type, before);
	CheckShop(ListOf(type), type);
}

void ShopData::ResetByDiamond(int type, std::function<void()> callback) {
	int price = OfGame().GetRefreshPriceByType(type);
	const char *reason = type == Day ? "钻石刷新每日商店" : "钻石刷新每周商店";
	auto refresh = [=] {
		// A free refresh counts as well, so the one after it costs 50.
		++(type == Day ? OfGame().DayShopUpdateTimes : OfGame().WeekShopUpdateTimes);
		BringOthers(type);
		if (price > 0) TalkingDataMoudle::GameMonitorByKeyValuePair("商店刷新", reason, "*");
		if (callback) callback();
	};
	if (price == 0) return refresh();
	auto period = [type] { return type == Day ? TimeFormat::GetNowDay() : TimeFormat::GetNowTimeStampWeeks(); };
	// The day or week is noted now, so that the payment can find out later whether the list has
	// changed period in the meantime.
	auto isRenewed = [period, paidIn = period()] { return period() != paidIn; };
	if (BackpackModule::GetPropNum(Items::Diamond) >= price)
		return Purchase::PayDiamonds(price, reason, refresh, isRenewed);
	if (DiamondCount::Refuse()) ShopPanel::OpenTopUp();
}
