/*
 * Looks after his arcane weapons: he exchanges fragments for one, puts weapons on free places of
 * the two totems, and combines spare common ones. Next, CanCombine and CanExchange read the state
 * of the warehouse, and IsOffered and Play both rely on them, so a visit is offered only if one of
 * its steps has something to do. An exchange takes up a whole visit, and the other two steps share
 * one.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

#include <algorithm>

using namespace Finger;
using Store = Entry::ArcaneWeaponWarehouse;

namespace {

constexpr char Home[] = "ArcaneWeaponPanel/HomePage/";
Store &Weapons() { return *Store::Instance; }

// It must not be worn already, the totem needs an empty place, and the same id may not exceed its
// limit: with a limit of 2, a weapon fits beside one of its kind but not beside two.
bool FitsOn(const Entry::ArcaneWeapon &weapon, const Store::Weapons &worn) {
	return !Weapons().EquipIsWear(weapon) && std::ranges::count(worn, nullptr) > 0 &&
	       std::ranges::count_if(worn, [&](auto &each) { return each && each->id == weapon.id; }) <
	           weapon.Row()->equipment_quantity_limit();
}

/// For a free place of its totem.
Store::Weapon Next() {
	// Places on the Live totem are filled before those on the other.
	for (int type : {Entry::Live, Entry::Fight})
		for (auto &weapon : Weapons().FilterWeapons_3(type, Entry::无))
			if (weapon->Row() && FitsOn(*weapon, Weapons().GetWearedWeapon(type))) return weapon;
	return nullptr;
}

void Wear(const Entry::ArcaneWeapon &weapon) {
	auto worn = Weapons().GetWearedWeapon(weapon.Type());
	// Places count from 1 on the screen, so an empty third entry, index 2, gives 3. There has to
	// be an empty one, and Next has seen to that.
	auto place = std::ranges::find(worn, nullptr) - worn.begin() + 1;
	Tap(Format("{0}{1}/Content/{2}", Home, weapon.Type() == Entry::Live ? "Live" : "Fight", place));
	Tap(Format("{0}WarehouseUI/List/Scroll View/Viewport/Content/{1}/Image", Home, weapon.code));
	Tap("ArcaneWeaponInfoPanel/Center");
}

/// Two common ones that he does not wear become another.
bool CanCombine(int type) {
	constexpr int Uncommon = 2;
	// How many weapons of the quality below are used up to make one of quality 2.
	int needed = Entry::ArcaneWeaponManager::SetQualityCount(Uncommon)[0];
	return int(Weapons().FilterWeapons(type, {Uncommon - 1}, {}, false).size()) >= needed &&
	       Entry::ArcaneWeaponManager::SynthesisMaterials(Uncommon).AreMet();
}

/// For totem fragments, once.
bool CanExchange() {
	constexpr int Fragment = 10288, Price = 25;
	return !Weapons().IsExchangShopLimit() && BackpackModule::GetPropNum(PropType::Material, Fragment) >= Price;
}

void Exchange(Player &player) {
	constexpr char Button[] = "MainPanel/UpRight/TotemExchange";
	// The button may be hidden, and then More has to be opened first.
	if (!See(Button)) Tap("MainPanel/UpRight/More");
	Tap(Button);
	Tap("TotemExchangePanel/Exchange");
	player.Note("exchanges totem fragments for a legendary weapon");
}

} // namespace

bool Totems::IsOffered() {
	return Entry::ArcaneWeaponManager::IsEnable() &&
	       (CanExchange() || Next() || CanCombine(Entry::Live) || CanCombine(Entry::Fight));
}

bool Totems::Play(Player &player) {
	if (CanExchange()) return Exchange(player), true;
	Tap("MainPanel/RightDown/Hero");
	Tap("PlayerInfoPanel/Content/BG/1/Left/1/Function/AecaneWeapon");
	StayOn("ArcaneWeaponPanel");
	// Each weapon put on fills a place, so Next is asked again until it finds no more.
	while (auto weapon = Next()) {
		player.Note("puts " + weapon->Name() + " on a totem");
		Wear(*weapon);
	}
	Tap("ArcaneWeaponPanel/Top/4");
	for (int side = 0; side < 2; side++) {
		int type = Weapons().GetWearedCount(Entry::Fight) && side == 0 ? Entry::Fight : Entry::Live;
		// Checked before each round, since combining uses up both weapons and materials.
		while (CanCombine(type)) {
			Tap("ArcaneWeaponPanel/Synthesis/Center/OneKey");
			Tap("ArcaneWeaponPanel/Synthesis/Center/Synthesis");
			Pass(1);
			// Clears away what the combination has opened, so that the next taps reach the panel.
			StayOn("ArcaneWeaponPanel");
			player.Note("combines arcane weapons");
		}
		Tap("ArcaneWeaponPanel/Synthesis/Center/Switch");
	}
	return true;
}

bool Totems::IsGoalReached() {
	return Weapons().GetWearedCount(Entry::Live) + Weapons().GetWearedCount(Entry::Fight) > 0;
}
