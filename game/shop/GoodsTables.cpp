/*
 * Translates rows of the various shop tables into the one form, Goods, that the rest of the shop
 * works with. Each overload fills in what its table knows and leaves the other members at their
 * defaults, which carry meaning: priceType 0 is money and limitType 0 is ByAccount. The contents
 * come either as a row of drop_def or as a list built by Parts. The initialisers have to follow
 * the order of the members in Goods, and name and desc are views that keep no copy of the text.
 */
#include "game/shop/GoodsTables.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/gift_pack.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/limited_time_shop_treasure_chest.h"
#include "tables/nobility_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/small_mall.h"
#include "tables/system_first_pay_def.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_function_def.h"
#include "tables/system_mall_package_def.h"
#include "tables/system_recharge_diamond_def.h"
#include "tables/system_vip_function_def.h"
#include "tables/transparent_box_def.h"

#include <cmath>

namespace {

/// What is left of the price, as the two prices have it; nothing for a pack without a tag.
std::string Discount(const CSV::system_mall_package_def &row) {
	constexpr int Whole = 10, OfThePrice = 10450;
	// A price that is not below the original one gets no tag, which also keeps an original price
	// of 0 out of the division below as long as no price is negative.
	if (row.discount() >= Whole || row.price() >= row.original_price()) return "";
	// A price of 30 instead of 45 gives 66.67, rounded to 67. The text receives both 67 and 6.7,
	// so that it can speak of percent or of tenths.
	int percent = int(std::lround(100.0 * row.price() / row.original_price()));
	return Format(DescFormat::GetWorldStockDesc(OfThePrice), percent, float(percent) / 10);
}

// The length of types decides how many parts there are, so ids and counts must be at least as
// long. The mall columns may be shorter, but mallIDs must reach as far as the last entry of
// mallTypes that is used and not 0.
std::vector<Goods::Part> Parts(CSV::Ints types, CSV::Ints ids, CSV::Ints counts, CSV::Ints mallTypes,
                               CSV::Ints mallIDs) {
	std::vector<Goods::Part> parts;
	for (int i = 0; i < types.size(); i++) {
		Goods::Part &part = parts.emplace_back(types[i], ids[i], counts[i]);
		// With three types and mallTypes {0, 5}, only the second part gets a mall good; the first
		// and third keep 0 for both numbers.
		if (i >= mallTypes.size() || !mallTypes[i]) continue;
		part.mallType = mallTypes[i];
		part.mallID = mallIDs[i];
	}
	return parts;
}

} // namespace

// The table has one amount, which serves as present and former price alike, so no reduction
// appears between them.
Goods ReadGoods(const CSV::system_first_pay_def &row) {
	return {
	    .name = row.recharge_name(),
	    .desc = row.recharge_desc(),
	    .price = row.recharge_num(),
	    .before = AsText(row.recharge_num()),
	    .drop = row.drop_id(),
	};
}

// The table's mall_type is a division within function goods and goes to kind; it is not the
// ShopType.
Goods ReadGoods(const CSV::system_mall_function_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .limit = row.buy_time(),
	    .kind = row.mall_type(),
	    .drop = row.drop_id(),
	};
}

// The limit of one is set here, not in the table, and counts by account since limitType keeps its
// default.
Goods ReadGoods(const CSV::system_vip_function_def &row) {
	return {.name = row.name(), .price = row.price(), .before = AsText(row.price()), .limit = 1, .drop = row.drop_id()};
}

// hasDiscount is set for every row, even if the label's text turns out empty.
Goods ReadGoods(const CSV::system_mall_diamond_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.original_price()),
	    .discount = DescFormat::GetDesc(row.original_tips()),
	    .hasDiscount = true,
	    .limit = row.limit_times(),
	    .limitType = row.limit_type(),
	    .drop = row.drop_id(),
	};
}

Goods ReadGoods(const CSV::system_mall_appear_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .limit = row.buy_time(),
	    .drop = row.drop_id(),
	};
}

/// The first purchase gives more.
Goods ReadGoods(const CSV::system_recharge_diamond_def &row) {
	// The answer changes with the first purchase, so a good read before it names the larger drop
	// and has to be read anew afterwards.
	bool isFirst = PurchaseDropModule::IsFirstBuyShop(ShopType::Recharge, row.id());
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .art = row.id(),
	    .drop = isFirst ? row.first_diamond_drop_id() : row.normal_diamond_drop_id(),
	};
}

Goods ReadGoods(const CSV::system_limit_time_content &row) {
	// The former price is only given as a text that may begin with currency signs: "￥￥68" becomes
	// "68", then the number 68. The sign takes several bytes in UTF-8, hence its size instead of a
	// single character.
	std::string before = DescFormat::GetDesc(row.goods_favour_button());
	while (before.starts_with("￥")) before.erase(0, std::string_view("￥").size());
	return {
	    .name = row.goods_name(),
	    .desc = row.goods_desc(),
	    .price = row.price(),
	    .before = AsText(ToInt(before, row.price())),
	    .kind = row.goods_type(),
	    .drop = row.drop_id(),
	};
}

// The limit always counts by game here, whatever the row holds; only the number comes from the
// table.
Goods ReadGoods(const CSV::gift_pack &row) {
	return {
	    .name = row.pack_name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .discount = DescFormat::GetDesc(row.discount()),
	    .hasDiscount = true,
	    .limit = row.buy_limit_time(),
	    .limitType = LimitType::ByGame,
	    .art = row.res(),
	    .drop = row.pack_drop(),
	};
}

// Flag and label both come from Discount, so they cannot disagree. A package_type of 0 counts the
// limit by game, any other by account. As drop stays 0, Contents returns the parts.
Goods ReadGoods(const CSV::system_mall_package_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.original_price()),
	    .discount = Discount(row),
	    .hasDiscount = !Discount(row).empty(),
	    .limit = row.limit_buy_times(),
	    .limitType = row.package_type() == 0 ? LimitType::ByGame : LimitType::ByAccount,
	    .art = row.res_id(),
	    .parts = Parts(row.item_type(), row.item_id(), row.item_quantity(), row.mall_type(), row.mall_id()),
	};
}

// In this table drop_id is a column of item IDs for the parts, not a row of drop_def, and must not
// go to drop.
Goods ReadGoods(const CSV::holiday_package_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .limit = 1,
	    .art = row.res(),
	    .parts = Parts(row.drop_type(), row.drop_id(), row.drop_quantity(), row.mall_type(), row.mall_id()),
	};
}

// The row's flag alone decides whether the label is shown; its text is not looked at.
Goods ReadGoods(const CSV::small_mall &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.price_before()),
	    .discount = DescFormat::GetDesc(row.discount()),
	    .hasDiscount = row.is_discount() == 1,
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	    .art = row.res(),
	    .drop = row.drop_id(),
	};
}

Goods ReadGoods(const CSV::holiday_mall &row) {
	std::string discount = DescFormat::GetDesc(row.discount());
	// A label of "0" counts as none, like an empty one, so a row with is_discount 1 can still end
	// without a label.
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.price_before()),
	    .discount = discount,
	    .hasDiscount = row.is_discount() == 1 && !discount.empty() && discount != "0",
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	    .art = row.res(),
	    .parts = Parts(row.item_type(), row.item_id(), row.item_quantity(), row.mall_type(), row.mall_id()),
	};
}

// Tests the raw discount column for emptiness, not the text that GetDesc makes of it.
Goods ReadGoods(const CSV::recommend_commodity_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.price_before()),
	    .discount = DescFormat::GetDesc(row.discount()),
	    .hasDiscount = row.is_dicount() == 1 && !row.discount().empty(),
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	    .art = row.res_arts(),
	    .parts = Parts(row.res_type(), row.res_id(), row.res_num(), row.mall_type(), row.mall_id()),
	};
}

// Without a former price, before stays an empty string instead of "0". Neither drop nor parts is
// set, so Contents returns an empty list.
Goods ReadGoods(const CSV::nobility_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	};
}

// Carries no contents and no limit of its own: limit stays 0, and Contents gives nothing for a
// chest.
Goods ReadGoods(const CSV::limited_time_shop_treasure_chest &row) {
	return {.name = row.name(), .desc = row.desc(), .price = row.price()};
}

// No description is taken over, so desc is an empty view.
Goods ReadGoods(const CSV::transparent_box_def &row) { return {.name = row.name(), .price = row.price()}; }
