/*
 * Draws the goods on offer into Land().losLandShop and exchanges them. UpdateShop replaces the
 * list of goods but leaves the bought counts alone, so GetShopMaxNum and Exchange go on counting
 * across draws.
 */
#include "game/modes/lost_land/camp/CampStall.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/run/Land.h"
#include "tables/lostland_mall.h"

#include <algorithm>

using Good = CSV::lostland_mall;

void CampStall::UpdateShop() {
	constexpr double Day = 86400;
	constexpr int EveryMap = -1;
	LosLandShop &shop = Land().losLandShop;
	// A time of "0" or an empty list forces a new draw, whatever the age of the offer.
	if (shop.UpdateTime != "0" && TimeFormat::Since(shop.UpdateTime) <= Day && !shop.ShopList.empty()) return;
	shop.UpdateTime = AsText(TimeFormat::GetNowSecondsTime());
	shop.ShopList.clear();
	for (const Good &good : Good::ms_table) {
		if (good.limit_map() != EveryMap && good.limit_map() != Land().MapID) continue;
		// Each good has its own roll, so several or none may appear. Bounds of 0 and 2500 take the
		// rolls 0 to 2499.
		int roll = Random::Range(0, 10000);
		if (roll >= good.disp_rand_min() && roll < good.disp_rand_max()) shop.ShopList.push_back(good.id());
	}
}

// A limit of zero or less is returned as it stands, and a negative one means no limit. With a
// limit of 5 and 3 bought, 2 are left.
int CampStall::GetShopMaxNum(int good) {
	auto *row = Good::Find(good);
	if (!row || row->limit_times() <= 0) return row ? row->limit_times() : 0;
	const int *bought = Land().losLandShop.buyShopTimesDic.Find(AsText(good));
	return std::max(row->limit_times() - (bought ? *bought : 0), 0);
}

bool CampStall::Exchange(int good, int count) {
	auto *row = Good::Get(good);
	int left = GetShopMaxNum(good);
	if (!row || count < 1 || (left >= 0 && count > left)) return false;
	// Paying comes after the checks and before the count and the goods, so a refusal here changes
	// neither.
	if (!Costs::Of(row->cost_item_types(), row->cost_item_ids(), row->cost_item_nums()).Times(count).Pay())
		return false;
	if (left > 0) Land().losLandShop.buyShopTimesDic[AsText(good)] += count;
	// Multiplied in 64 bits, as a large count could overflow an int.
	DropModule::AddDropProp(row->type(), row->item_id(), NumFormat::Count(int64_t(row->item_num()) * count),
	                        DropPropWay::兑换获取);
	return true;
}
