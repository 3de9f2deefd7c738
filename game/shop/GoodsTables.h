/*
 * Gives every table of goods the same reader name, so that template code such as FindIn in
 * ShopTypes.cpp can turn whichever row it found into a Goods and leave the choice of reader to
 * overload resolution. The row classes are only forward-declared, which is enough for references
 * and keeps the table headers out of whatever includes this one. A further table needs both its
 * class name and its own overload here.
 */
#pragma once

#include "game/shop/Goods.h"

namespace CSV {
class system_first_pay_def;
class system_mall_function_def;
class system_vip_function_def;
class system_mall_diamond_def;
class system_mall_appear_def;
class system_recharge_diamond_def;
class system_limit_time_content;
class gift_pack;
class system_mall_package_def;
class holiday_package_def;
class small_mall;
class holiday_mall;
class recommend_commodity_def;
class nobility_def;
class limited_time_shop_treasure_chest;
class transparent_box_def;
} // namespace CSV

// What each table of goods says of one of them. Its type and id are the caller's.

Goods ReadGoods(const CSV::system_first_pay_def &row);
Goods ReadGoods(const CSV::system_mall_function_def &row);
Goods ReadGoods(const CSV::system_vip_function_def &row);
Goods ReadGoods(const CSV::system_mall_diamond_def &row);
Goods ReadGoods(const CSV::system_mall_appear_def &row);
Goods ReadGoods(const CSV::system_recharge_diamond_def &row);
Goods ReadGoods(const CSV::system_limit_time_content &row);
Goods ReadGoods(const CSV::gift_pack &row);
Goods ReadGoods(const CSV::system_mall_package_def &row);
Goods ReadGoods(const CSV::holiday_package_def &row);
Goods ReadGoods(const CSV::small_mall &row);
Goods ReadGoods(const CSV::holiday_mall &row);
Goods ReadGoods(const CSV::recommend_commodity_def &row);
Goods ReadGoods(const CSV::nobility_def &row);
Goods ReadGoods(const CSV::limited_time_shop_treasure_chest &row);
Goods ReadGoods(const CSV::transparent_box_def &row);
