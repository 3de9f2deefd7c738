/*
 * Lets the player go on as another role by replacing the hero's ID in place, so whatever else
 * HeroInfo holds is kept. Use checks the conditions in order, and either changes him, explains the
 * refusal or opens the shop.
 */
#include "game/units/hero/RoleChange.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/mainscreen/buttons/HeroPortrait.h"
#include "tables/role_def.h"

bool RoleChange::IsOwned(int role) {
	auto *row = CSV::role_def::Find(role);
	return row && (row->initial_role_is_open() == 1 || Util::ArrayContain(FileSaveData::Me->GProperty.RoleList, role));
}

/// After a change, for so many seconds.
static bool MustRest() {
	constexpr int Rest = 300;
	std::string &last = PlayerData::GetHero()->ChangeRoleTime;
	// "0" means that he has never changed. At exactly 300 seconds he still has to wait.
	return last != "0" && TimeFormat::Since(last) <= Rest;
}

// A role that is not owned is ready even during the wait, because choosing it leads to the shop.
bool RoleChange::IsReady(int role) { return PlayerData::GetHero()->ID != role && !(IsOwned(role) && MustRest()); }

static bool Refuse(int text) {
	GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(text));
	return false;
}

bool RoleChange::Use(int role) {
	constexpr int Heroes = 5; // a page of the shop
	HeroInfo &hero = *PlayerData::GetHero();
	if (!CSV::role_def::Find(role)) return false;
	if (hero.ID == role) return Refuse(1616);
	// Comes before the wait is checked, so that the shop opens at any time.
	if (!IsOwned(role)) {
		ShopPanel::OpenAt(ShopPanel::Functions, Heroes, PropType::Role, role);
		return false;
	}
	if (MustRest()) return Refuse(1620);
	hero.ID = role;
	hero.ChangeRoleTime = AsText(TimeFormat::GetNowSecondsTime());
	GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(1617));
	// These panels may not exist; those that do get their pictures renewed after the ID has
	// changed.
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ResetIcon();
	if (MainPanel::Me) MainPanel::Me->node->Get<HeroPortrait>()->InitBtnImage();
	return true;
}
