/*
 * Enters a bought id in the list that belongs to its item type, either in the account or in the
 * present game; a type without a case changes nothing.
 */
#include "game/shop/PurchaseDropModule.h"

#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"

#include <algorithm>

void PurchaseDropModule::DispensedPurchaseShop(int ShopType, int ShopID) {
	GameProperty &account = FileSaveData::Me->GProperty;
	FileShopInfo &game = *PlayerData::Me->ThisFileShopInfo;
	// Appends only while the list holds fewer than `most` copies, so a repeated delivery adds
	// nothing. With most 5, four copies become five and then stay five.
	auto add = [ShopID](std::vector<int> &list, int most = 1) {
		if (std::ranges::count(list, ShopID) < most) list.push_back(ShopID);
	};
	switch (ShopType) {
	case PropType::Role: return add(account.RoleList);
	case PropType::Talent: return add(account.TalentList);
	case PropType::RoleSkin: return add(account.SkinList);
	case PropType::HeadFrame: return add(account.HeadframeList);
	case PropType::HomeSkin: return add(account.HomeSkinList);
	case PropType::HomeDecoration: return add(account.HomeDecorateList);
	case PropType::GameTalent: return add(game.TalentList, 5);
	case PropType::GameRoleSkin: return add(game.SkinList);
	case PropType::GameHeadFrame: return add(game.HeadframeList);
	case PropType::GameHomeSkin: return add(game.HomeSkinList);
	}
}
