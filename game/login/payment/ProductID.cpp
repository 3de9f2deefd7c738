/*
 * Turns goods into their text key and back, and answers questions about them from the shop's
 * tables and the player's purchases. The struct holds just a type and an id; the answers are
 * looked up anew at each call, so they can differ after a delivery.
 */
#include "game/login/payment/ProductID.h"

#include "engine/base/Texts.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/system_recharge_diamond_def.h"

namespace {

enum ShopInfo { AskName = 1, AskDescription, AskPrice };

} // namespace

std::optional<ProductID> ProductID::Read(std::string_view text) {
	// "Keldmoor_6_1_Game" gives type 6 and id 1. Parts after the fourth are ignored; a missing
	// part or a number that cannot be read gives nothing.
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

int ProductID::Kind() const { return ShopTypeRow::Of(type).lasts(type, id); }

int ProductID::ExtraDiamonds() const {
	if (type != ShopType::Recharge || !PurchaseDropModule::IsFirstBuyShop(type, id)) return 0;
	auto *row = CSV::system_recharge_diamond_def::Find(id);
	return row ? row->recharge_base_num() : 0;
}

bool ProductID::CountsAsNewMoney() const {
	if (type == ShopType::VIP) return !FileSaveData::Me->GProperty.Vip.IsBuyVIP;
	// Kind is asked only for types up to LimitTime, so goods of a later type count each time they
	// are bought.
	bool isBoughtOnce = type <= ShopType::LimitTime && Kind() == 1;
	return !isBoughtOnce || PurchaseDropModule::IsFirstBuyShop(type, id);
}
