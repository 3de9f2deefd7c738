#include "game/shop/ShopModule.h"

#include "engine/base/Texts.h"
#include "game/app/DescFormat.h"
#include "tables/system_mall_function_def.h"

std::string ShopModule::GetShopInfo(int ShopType, int ShopID, int RequestID) {
	const auto *goods = ShopType == 2 ? CSV::system_mall_function_def::Get(ShopID) : nullptr;
	if (!goods) return "0";
	return RequestID == 1 ? AsText(goods->name()) : RequestID == 3 ? AsText(goods->price()) : "";
}

std::string ShopModule::GetShopName(int ShopType, int ShopID) {
	return DescFormat::GetDesc(GetShopInfo(ShopType, ShopID, 1));
}
