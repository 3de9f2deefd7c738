/*
 * Picks a shop good to stand in for an advert. GetPushShop reads the row of the advert's type,
 * which may name a good, leave the good open within a shop type, or leave everything open. An open
 * choice is drawn at random from what ForSale lists, and each path that finds nothing ends in
 * DrawPackage.
 */
#include "game/shop/adverts/playing/ADSuccedaneumModule.h"

#include "engine/base/Random.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/recommend_commodity_def.h"
#include "tables/replace_ad_def.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_function_def.h"
#include "tables/system_mall_package_def.h"

using Good = ADSuccedaneumModule::Good;

// Any marks an open type or id in replace_ad_def. The other two are values of package_type, and
// ShopIsCanBuy treats whatever is not PerAccount as counted per game.
static constexpr int Any = -1, PerGame = 0, PerAccount = 1;

static std::optional<Good> Draw(int type, const std::vector<int> &ids) {
	if (ids.empty()) return {};
	return Good{type, ids[Random::Range(0, int(ids.size()))]};
}

/// The goods of a shop type that are listed and can still be bought.
static std::vector<int> ForSale(int type) {
	std::vector<int> ids;
	auto offer = [&](bool isListed, int id, int limit, int counting) {
		if (isListed && ADSuccedaneumModule::ShopIsCanBuy(type, id, limit, counting)) ids.push_back(id);
	};
	// These rows pass no limit of their own, so 1 makes each a single purchase per account.
	if (type == ShopType::Function)
		for (auto &row : CSV::system_mall_function_def::ms_table) offer(row.is_disp() == 1, row.id(), 1, PerAccount);
	if (type == ShopType::Diamond)
		for (auto &row : CSV::system_mall_diamond_def::ms_table)
			offer(row.is_disp() == 1, row.id(), row.limit_times(), PerGame);
	if (type == ShopType::Appearance)
		for (auto &row : CSV::system_mall_appear_def::ms_table) offer(row.is_disp() == 1, row.id(), 1, PerAccount);
	// Recommended goods have no column that hides them, and their own type says whose purchases
	// count.
	if (type == ShopType::Recommended)
		for (auto &row : CSV::recommend_commodity_def::ms_table) offer(true, row.id(), row.limit_num(), row.type());
	if (type == ShopType::Package)
		for (auto &row : CSV::system_mall_package_def::ms_table)
			offer(row.is_show() == 0, row.id(), row.limit_buy_times(), row.package_type());
	return ids;
}

/// When all are sold, one of those.
static std::optional<Good> DrawPackage() {
	std::vector<int> ids = ForSale(ShopType::Package);
	if (ids.empty())
		for (auto &row : CSV::system_mall_package_def::ms_table)
			if (row.is_show() == 0) ids.push_back(row.id());
	return Draw(ShopType::Package, ids);
}

std::optional<Good> ADSuccedaneumModule::GetPushShop(AdvertisementType type) {
	auto *row = CSV::replace_ad_def::Find(int(type));
	int count = row ? row->goods_type().size() : 0;
	// A missing row gives a count of 0, which is tested first, so the row is not touched when it
	// is null.
	if (count == 0 || (count == 1 && row->goods_type()[0] == Any)) return DrawPackage();
	int index = Random::Range(0, count);
	// The two lists run in parallel: one index picks a type and the id that belongs to it.
	Good good{row->goods_type()[index], row->goods_id()[index]};
	// A good named by the row is taken as it stands, without asking ShopIsCanBuy.
	if (good.id != Any) return good;
	auto drawn = Draw(good.type, ForSale(good.type));
	return drawn ? drawn : DrawPackage();
}

bool ADSuccedaneumModule::ShopIsCanBuy(int ShopType, int ShopID, int limit_buy_times, int package_type) {
	if (limit_buy_times < 1) return true;
	int bought = package_type == PerAccount ? PurchaseDropModule::GetBuyNum(ShopType, ShopID)
	                                        : PurchaseDropModule::GetExpendsBuyNum(ShopType, ShopID);
	// With a limit of 3, two purchases leave the good on sale and a third ends it. A good that the
	// player already has is out, whatever the count says.
	return bought < limit_buy_times && !ShopModule::ShopIsHave(ShopType, ShopID);
}
