#include "game/shop/Goods.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/drop_def.h"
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

namespace {

enum { Tenths = 1357 };

std::string Text(std::string_view text) { return DescFormat::GetDesc(text); }

std::vector<Goods::Part> Parts(CSV::Ints types, CSV::Ints ids, CSV::Ints counts, CSV::Ints mallTypes,
                               CSV::Ints mallIDs) {
	std::vector<Goods::Part> parts;
	for (int i = 0; i < types.size(); i++) {
		Goods::Part &part = parts.emplace_back(types[i], ids[i], counts[i]);
		if (i >= mallTypes.size() || !mallTypes[i]) continue;
		part.mallType = mallTypes[i];
		part.mallID = mallIDs[i];
	}
	return parts;
}

Goods Read(const CSV::system_first_pay_def &row) {
	return {
	    .name = row.recharge_name(),
	    .desc = row.recharge_desc(),
	    .price = row.recharge_num(),
	    .before = AsText(row.recharge_num()),
	    .drop = row.drop_id(),
	};
}

Goods Read(const CSV::system_mall_function_def &row) {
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

Goods Read(const CSV::system_vip_function_def &row) {
	return {.name = row.name(), .price = row.price(), .before = AsText(row.price()), .limit = 1, .drop = row.drop_id()};
}

Goods Read(const CSV::system_mall_diamond_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.original_price()),
	    .discount = Text(row.original_tips()),
	    .hasDiscount = true,
	    .limit = row.limit_times(),
	    .limitType = row.limit_type(),
	    .drop = row.drop_id(),
	};
}

Goods Read(const CSV::system_mall_appear_def &row) {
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
Goods Read(const CSV::system_recharge_diamond_def &row) {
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

Goods Read(const CSV::system_limit_time_content &row) {
	std::string before = Text(row.goods_favour_button());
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

Goods Read(const CSV::gift_pack &row) {
	return {
	    .name = row.pack_name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.price_before()),
	    .discount = Text(row.discount()),
	    .hasDiscount = true,
	    .limit = row.buy_limit_time(),
	    .limitType = LimitType::ByGame,
	    .art = row.res(),
	    .drop = row.pack_drop(),
	};
}

Goods Read(const CSV::system_mall_package_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .before = AsText(row.original_price()),
	    .discount = AsText(row.discount()) + DescFormat::GetWorldStockDesc(Tenths),
	    .hasDiscount = true,
	    .limit = row.limit_buy_times(),
	    .limitType = row.package_type() == 0 ? LimitType::ByGame : LimitType::ByAccount,
	    .art = row.res_id(),
	    .parts = Parts(row.item_type(), row.item_id(), row.item_quantity(), row.mall_type(), row.mall_id()),
	};
}

Goods Read(const CSV::holiday_package_def &row) {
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

Goods Read(const CSV::small_mall &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.price_before()),
	    .discount = Text(row.discount()),
	    .hasDiscount = row.is_discount() == 1,
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	    .art = row.res(),
	    .drop = row.drop_id(),
	};
}

Goods Read(const CSV::holiday_mall &row) {
	std::string discount = Text(row.discount());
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

Goods Read(const CSV::recommend_commodity_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .before = AsText(row.price_before()),
	    .discount = Text(row.discount()),
	    .hasDiscount = row.is_dicount() == 1 && !row.discount().empty(),
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	    .art = row.res_arts(),
	    .parts = Parts(row.res_type(), row.res_id(), row.res_num(), row.mall_type(), row.mall_id()),
	};
}

Goods Read(const CSV::nobility_def &row) {
	return {
	    .name = row.name(),
	    .desc = row.desc(),
	    .price = row.price(),
	    .priceType = row.price_type(),
	    .limit = row.limit_num(),
	    .limitType = row.limit_type(),
	};
}

Goods Read(const CSV::limited_time_shop_treasure_chest &row) {
	return {.name = row.name(), .desc = row.desc(), .price = row.price()};
}

Goods Read(const CSV::transparent_box_def &row) { return {.name = row.name(), .price = row.price()}; }

template<class Row> std::optional<Goods> ReadRow(int id) {
	if (auto *row = Row::Get(id)) return Read(*row);
	return {};
}

/// By shop type, from 1 on.
constexpr std::optional<Goods> (*Tables[])(int id) = {
    ReadRow<CSV::system_first_pay_def>,
    ReadRow<CSV::system_mall_function_def>,
    ReadRow<CSV::system_vip_function_def>,
    ReadRow<CSV::system_mall_diamond_def>,
    ReadRow<CSV::system_mall_appear_def>,
    ReadRow<CSV::system_recharge_diamond_def>,
    ReadRow<CSV::system_limit_time_content>,
    ReadRow<CSV::gift_pack>,
    ReadRow<CSV::system_mall_package_def>,
    ReadRow<CSV::holiday_package_def>,
    ReadRow<CSV::small_mall>,
    ReadRow<CSV::holiday_mall>,
    ReadRow<CSV::recommend_commodity_def>,
    ReadRow<CSV::nobility_def>,
    ReadRow<CSV::limited_time_shop_treasure_chest>,
    ReadRow<CSV::transparent_box_def>,
};

} // namespace

std::optional<Goods> Goods::Find(int type, int id) {
	if (type < 1 || type > int(std::size(Tables))) return {};
	std::optional<Goods> goods = Tables[type - 1](id);
	if (goods) {
		goods->type = type;
		goods->id = id;
	}
	return goods;
}

std::string Goods::ProductKey(int type, int id) { return Format("Keldmoor_{0}_{1}_Game", type, id); }

std::vector<Goods::Part> Goods::Contents() const {
	auto *row = drop ? CSV::drop_def::Get(drop) : nullptr;
	if (!row) return parts;
	std::vector<Part> contents;
	for (int i = 0; i < row->item_type().size(); i++)
		contents.push_back({row->item_type()[i], row->item_id()[i], row->max_item_num()[i]});
	return contents;
}

const Sprite *Goods::Picture() const {
	constexpr int Roles = 2; ///< division of the function goods
	if (type == ShopType::Function && kind == Roles) {
		auto contents = Contents();
		return contents.empty() ? nullptr : LoadSprite::GetRoleBody(contents[0].id);
	}
	if (type == ShopType::Diamond) return LoadSprite::GetSystemMallDiamondDefPic(id);
	if (art == 0) return nullptr;
	switch (type) {
	case ShopType::Recharge: return LoadSprite::GetDiamonds(art);
	case ShopType::GiftPack: return LoadSprite::GetGiftPackShopIcon(art);
	case ShopType::Package: return LoadSprite::GetSystemMallPackageDefShopIcon(art);
	case ShopType::Holiday:
	case ShopType::HolidayMall: return LoadSprite::GetHolidyMallPicRes(art);
	case ShopType::SmallMall: return LoadSprite::GetSmallMall(art);
	case ShopType::Recommended: return LoadSprite::GetRecommendImage(art);
	default: return nullptr;
	}
}
