#include "service/payments/Product.h"

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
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

#include <algorithm>

namespace Service {

namespace {

int64_t DiamondsIn(CSV::Ints types, CSV::Ints counts) {
	int64_t sum = 0;
	for (int i = 0; i < types.size() && i < counts.size(); i++)
		if (types[i] == Diamonds::ItemType) sum += counts[i];
	return sum;
}

int64_t DiamondsIn(int drop) {
	auto *row = CSV::drop_def::ms_table.Find(drop);
	return row ? DiamondsIn(row->item_type(), row->min_item_num()) : 0;
}

/// The price of a row that can also cost something else than money.
int Money(const auto &row) { return row.price_type() == 0 ? row.price() : 0; }

Product Sold(int price, bool isLasting, int64_t diamonds) { return {0, 0, price, isLasting, diamonds, diamonds}; }

std::string ProductID(int type, int id) { return Format("Keldmoor_{0}_{1}_Game", type, id); }

/// With the goods that the row names, each as often as `count` says of its place.
Product Holding(Product product, const auto &row, auto count) {
	for (int i = 0; i < row.mall_type().size() && i < row.mall_id().size(); i++)
		if (row.mall_type()[i]) product.inside.push_back({ProductID(row.mall_type()[i], row.mall_id()[i]), count(i)});
	return product;
}

int OnlyLinked(int) { return 0; }

Product Of(const CSV::system_first_pay_def &row) { return Sold(row.recharge_num(), true, DiamondsIn(row.drop_id())); }
Product Of(const CSV::system_mall_function_def &row) { return Sold(row.price(), true, DiamondsIn(row.drop_id())); }
Product Of(const CSV::system_vip_function_def &row) { return Sold(row.price(), true, DiamondsIn(row.drop_id())); }
Product Of(const CSV::system_mall_diamond_def &row) { return Sold(Money(row), false, DiamondsIn(row.drop_id())); }
Product Of(const CSV::system_mall_appear_def &row) { return Sold(row.price(), true, DiamondsIn(row.drop_id())); }
Product Of(const CSV::gift_pack &row) { return Sold(row.price(), false, DiamondsIn(row.pack_drop())); }
Product Of(const CSV::small_mall &row) { return Sold(Money(row), row.limit_type() == 0, DiamondsIn(row.drop_id())); }
Product Of(const CSV::nobility_def &row) { return Sold(Money(row), false, 0); }
Product Of(const CSV::limited_time_shop_treasure_chest &row) { return Sold(row.price(), false, 0); }
Product Of(const CSV::transparent_box_def &row) { return Sold(row.price(), false, 0); }

Product Of(const CSV::system_recharge_diamond_def &row) {
	return {.price = row.price(),
	        .diamonds = DiamondsIn(row.normal_diamond_drop_id()),
	        .firstDiamonds = DiamondsIn(row.first_diamond_drop_id())};
}
Product Of(const CSV::system_limit_time_content &row) {
	return Sold(row.price(), row.goods_type() == 1, DiamondsIn(row.drop_id()));
}
Product Of(const CSV::system_mall_package_def &row) {
	constexpr int Revocable[] = {1200, 1300, 1500, 1600, 1804, 1900};
	bool isLasting = row.package_type() == 1 || std::ranges::count(Revocable, row.id());
	return Holding(Sold(row.price(), isLasting, DiamondsIn(row.item_type(), row.item_quantity())), row, OnlyLinked);
}
Product Of(const CSV::holiday_package_def &row) {
	return Holding(Sold(row.price(), row.package_type() == 1, DiamondsIn(row.drop_type(), row.drop_quantity())), row,
	               OnlyLinked);
}
Product Of(const CSV::holiday_mall &row) {
	constexpr int Package = 9;
	bool isBundle = row.id() == 302 || row.id() == 306; // these give their goods in the place of items
	Product own =
	    Sold(Money(row), row.limit_type() == 0, isBundle ? 0 : DiamondsIn(row.item_type(), row.item_quantity()));
	return Holding(own, row, [&](int i) { return int(isBundle && row.mall_type()[i] != Package); });
}
Product Of(const CSV::recommend_commodity_def &row) {
	Product own = Sold(Money(row), row.type() == 1 || row.limit_type() == 0, 0);
	for (int i = 0; i < row.res_type().size(); i++)
		if (row.res_type()[i] == Diamonds::ItemType && (i >= row.mall_type().size() || !row.mall_type()[i]))
			own.firstDiamonds = own.diamonds += row.res_num()[i];
	return Holding(own, row, [&](int i) { return row.res_num()[i]; });
}

/// The row of the table that the shop type names, counted from 1.
template<class... Rows> std::optional<Product> ReadOneOf(int shopType, int shopID) {
	std::optional<Product> product;
	auto read = [&](auto &table) {
		if (auto *row = --shopType == 0 ? table.Find(shopID) : nullptr) product = Of(*row);
	};
	(read(Rows::ms_table), ...);
	return product;
}

} // namespace

std::string Product::ID() const { return ProductID(shopType, shopID); }

std::optional<Product> Product::Read(std::string_view productID) {
	using namespace CSV;
	auto parts = Split(productID, "_");
	if (parts.size() != 4) return {};
	int type = ToInt(parts[1]), id = ToInt(parts[2]);
	if (type < 1 || productID != ProductID(type, id)) return {};
	auto product =
	    ReadOneOf<system_first_pay_def, system_mall_function_def, system_vip_function_def, system_mall_diamond_def,
	              system_mall_appear_def, system_recharge_diamond_def, system_limit_time_content, gift_pack,
	              system_mall_package_def, holiday_package_def, small_mall, holiday_mall, recommend_commodity_def,
	              nobility_def, limited_time_shop_treasure_chest, transparent_box_def>(type, id);
	if (!product) return {};
	product->shopType = type;
	product->shopID = id;
	return product;
}

std::optional<Product> Product::Find(std::string_view productID) {
	auto product = Read(productID);
	return product && product->price > 0 ? product : std::nullopt;
}

} // namespace Service
