/*
 * Takes wear off the pieces in the hero's equipment array and deals with those that fall below 1.
 * Weapons, armour and expeditions go through one routine over two neighbouring slots, while a tool
 * or the smock is handled by itself. A broken piece is first replaced through the backpack, and
 * what happens when nothing replaces it depends on the caller. Arcane weapons change the cost for
 * weapons and tools only.
 */
#include "game/fight/encounters/rules/GearWear.h"

#include "engine/base/Texts.h"
#include "game/fight/encounters/rules/Chance.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_def.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int NoOtherLikeIt = 2464; // a text
enum ArcaneUse { OfTools = 1, OfWeapons = 2 };

int CostWithArcaneWeapons(int equipID, ArcaneUse use) {
	constexpr int Wear = 5;
	auto &worn = *Entry::ArcaneWeaponWarehouse::Instance;
	float cost = worn.GetWearEffectValue(Wear, use, 0) + float(GearWear::CostOf(equipID));
	// The flat change comes before the share: a cost of 3 with -1 and 0.25 gives 2 * 0.75 = 1.5,
	// which rounds to 2.
	int wear = Truncate(std::nearbyint(cost * (1 - worn.GetWearEffectValue(Wear, use, 1))));
	return std::max(wear, 0); // nothing mends itself
}

/// The broken piece is put aside first: else it would go into the backpack, and be put on again some day.
bool ReplaceBroken(PropInfo &piece, OperationPlace place = OperationPlace::Normal) {
	int broken = std::exchange(piece.ID, 0);
	BackpackModule::AutomaticEquip(broken, place);
	return piece.ID != 0;
}

template<class Cost> void WearSlots(int first, Cost cost, OperationPlace place = OperationPlace::Normal) {
	for (int slot : {first, first + 1}) {
		PropInfo &piece = HeroInfo::EquipArray()[slot];
		if (piece.ID == 0) continue;
		// Kept for the message, since a failed replacement leaves 0 in the slot.
		int id = piece.ID;
		piece.Durable -= cost(id);
		if (piece.Durable >= 1 || ReplaceBroken(piece, place)) continue;
		Toast(Format(Word(NoOtherLikeIt), PropModule::GetPropName(PropType::Equipment, id)));
		Hero::GetTemState();
	}
	Hero::UpdateCacheHeroEquipAttribute();
}

} // namespace

bool GearWear::IsSpared() { return WinsRoll(FileSaveData::Me->GProperty.functionAccess.Dexterity); }

int GearWear::CostOf(int equipID) {
	auto *row = CSV::equipment_def::Find(equipID);
	return row ? row->increase_abrasion() : 0;
}

void GearWear::WearWeapons() {
	WearSlots(0, [](int id) { return CostWithArcaneWeapons(id, OfWeapons); });
}

void GearWear::WearArmour() { WearSlots(2, CostOf); }
void GearWear::WearOnExpedition() { WearSlots(0, CostOf, OperationPlace::NewMap); }

bool GearWear::WearTool(int slot) {
	PropInfo &tool = HeroInfo::EquipArray()[slot];
	int id = tool.ID;
	if (id == 0) return true;
	// Held at 0, so that a broken tool left in the hand never carries a negative durability into
	// mending.
	tool.Durable = std::max(tool.Durable - CostWithArcaneWeapons(id, OfTools), 0);
	if (tool.Durable < 1 && !ReplaceBroken(tool)) tool.ID = id;
	return tool.Durable >= 1;
}

void GearWear::DropIfBroken(int slot) {
	PropInfo &piece = HeroInfo::EquipArray()[slot];
	if (piece.Durable >= 1) return;
	piece.ID = 0;
	Hero::GetTemState();
	Hero::UpdateCacheHeroEquipAttribute();
}

bool GearWear::WearsSmock() { return HeroInfo::EquipArray()[SmockSlot].ID == Smock; }

void GearWear::WearSmock() {
	// Takes the wear without looking at what is worn, so ask WearsSmock first.
	HeroInfo::EquipArray()[SmockSlot].Durable -= CostOf(Smock);
	DropIfBroken(SmockSlot);
}
