#include "game/login/payment/ProductID.h"

#include "engine/base/Texts.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/small_mall.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_package_def.h"
#include "tables/system_recharge_diamond_def.h"

namespace {

enum ShopInfo { AskName = 1, AskDescription, AskPrice };

template<class Row, class Column> bool RowHas(int id, Column Row::*column, int value) {
	const Row *row = Row::Find(id);
	return row && (row->*column)() == value;
}

} // namespace

std::optional<ProductID> ProductID::Read(std::string_view text) {
	auto parts = Split(text, "_");
	if (parts.size() < 4 || parts[0].find("Keldmoor") == text.npos || parts[3].find("Game") == text.npos) return {};
	auto type = ReadInt(parts[1]), id = ReadInt(parts[2]);
	return type && id ? std::optional(ProductID{*type, *id}) : std::nullopt;
}

std::string ProductID::Text() const { return Goods::ProductKey(type, id); }
std::string ProductID::Name() const { return ShopModule::GetShopInfo(type, id, AskName); }
int ProductID::Price() const { return ToInt(ShopModule::GetShopInfo(type, id, AskPrice)); }

std::string ProductID::Description() const {
	std::string description = ShopModule::GetShopInfo(type, id, AskDescription);
	return description.empty() ? Name() : description;
}

int ProductID::Kind() const {
	using namespace CSV;
	switch (type) {
	case ShopType::FirstPay:
	case ShopType::Function:
	case ShopType::VIP:
	case ShopType::Appearance: return 1;
	case ShopType::LimitTime: return RowHas(id, &system_limit_time_content::goods_type, 1);
	case ShopType::Package: return RowHas(id, &system_mall_package_def::package_type, 1);
	case ShopType::Holiday: return RowHas(id, &holiday_package_def::package_type, 1);
	case ShopType::SmallMall: return RowHas(id, &small_mall::limit_type, 0);
	case ShopType::HolidayMall: return RowHas(id, &holiday_mall::limit_type, 0);
	case ShopType::Recommended: return RowHas(id, &recommend_commodity_def::type, 1);
	default: return 0;
	}
}

int ProductID::ExtraDiamonds() const {
	if (type != ShopType::Recharge || !PurchaseDropModule::IsFirstBuyShop(type, id)) return 0;
	auto *row = CSV::system_recharge_diamond_def::Find(id);
	return row ? row->recharge_base_num() : 0;
}

bool ProductID::CountsAsNewMoney() const {
	if (type == ShopType::VIP) return !FileSaveData::Me->GProperty.Vip.IsBuyVIP;
	bool isBoughtOnce = type <= ShopType::LimitTime && Kind() == 1;
	return !isBoughtOnce || PurchaseDropModule::IsFirstBuyShop(type, id);
}
