/*
 * Works out what a piece of equipment is worth and moves pieces between the hero's worn set and
 * his bags. Table row, smithy levels and bonuses meet in Attribute, which GetEquipAttrib and
 * GetEquipAttrib2 both go through. Wearing rests on TakeOff and PutOn, which change the hero's
 * EquipArray. PutOn and UnloadEquip end with the two Hero calls that follow a change of gear;
 * TakeOff leaves them to its caller.
 */
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/AttributeBonus.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/WornTime.h"
#include "tables/equipment_def.h"
#include "tables/equipment_strengthen_def.h"

int EquipRules::GetEquipType(int EquipID) {
	auto *equip = RemakeMap::MapManager::OnMainIsland() ? CSV::equipment_def::Get(EquipID) : nullptr;
	return equip ? equip->equip_type() : 0;
}

std::string EquipRules::GetEquipTypeDesc(int EquipID) {
	int type = GetEquipType(EquipID);
	// The names of the types lie in a row among the texts: type 1 is text 56, type 7 is text 62.
	// Type 0 has none.
	return type ? Word(type + 55) : "";
}

int EquipRules::GetEquipBaseAbrasion(int EquipID) {
	auto *equip = RemakeMap::MapManager::OnMainIsland() ? CSV::equipment_def::Get(EquipID) : nullptr;
	return equip ? equip->abrasion() : 0;
}

int EquipRules::GetEquipAbrasion(int EquipID) {
	if (!RemakeMap::MapManager::OnMainIsland()) return GetEquipBaseAbrasion(EquipID);
	constexpr int Durability = 5; // the kind of effect
	// The share raises the table's durability alone, not the flat number. With 100 from the table,
	// a share of 0.1 and a flat 5 this is 5 + 1.1 * 100 = 115.
	float added =
	    CommonEffectModule::GetAllEffectAddNum(Durability, 0, 0) +
	    (1 + CommonEffectModule::GetAllEffectAddPara(Durability, 0, 0)) * float(GetEquipBaseAbrasion(EquipID));
	// Types below 5 look to one talent, the others to another. Its 20 points come after the
	// rounding, so no share raises them: 115 becomes 135.
	int talent = GetEquipType(EquipID) < 5 ? 103 : 102;
	return Truncate(added) + (Util::ArrayContain(PlayerData::Me->ThisFileShopInfo->TalentList, talent) ? 20 : 0);
}

/// What a list of changes has for an attribute: its first entry, or 0.
template<class Values> static float FirstChange(CSV::Ints ids, Values values, int attribute) {
	// The two lists run side by side: the value at i belongs to the id at i.
	for (int i = 0; i < ids.size(); i++)
		if (ids[i] == attribute) return float(values[i]);
	// 0 suits both uses in Attribute: it adds nothing to the sum and makes the factor 1.
	return 0;
}

/// An attribute of a piece. What the smithy and the bonuses add counts before the craftsman's right raises it all.
static float Attribute(int id, int attribute, float added) {
	const FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	float value = EquipRules::GetEquipBaseAttribNum(id, attribute);
	auto *equip = CSV::equipment_def::Find(id);
	if (equip && rights.SeniorBlacksmith)
		value += FirstChange(equip->change_attribute_id_pay6(), equip->change_attribute_value_pay6(), attribute);
	// From here on the order matters, as the factor below covers the whole sum. With 10 from the
	// row, 2 from the first right, 3 from the smithy and 5 added, 20 is raised; a share of 0.1
	// makes it 22.
	value += EquipRules::GetEquipStrengthenAttrib(id, attribute) + added;
	if (equip && rights.MasterCraftsman)
		value *= 1 + FirstChange(equip->change_attribute_id_pay11(), equip->change_attribute_value_pay11(), attribute);
	return value;
}

float EquipRules::GetEquipAttrib(int EquipID, int AttribID) {
	// On the maps of this list the lasting bonuses are left out altogether, both the flat part and
	// the share.
	if (Util::ArrayContain(Util::noCommonEffectModuleAdditionMapList, PlayerData::GetHero()->MoveState.MapID))
		return GetEquipAttrib2(EquipID, AttribID);
	AttributeBonus lasting = AttributeBonus::ForEquipment(EquipID, AttribID);
	// The flat part goes in before the craftsman's factor, the share multiplies the finished
	// value: 22 with a share of 0.5 gives 33.
	return Attribute(EquipID, AttribID, lasting.effects) * (1 + lasting.share);
}

float EquipRules::GetEquipAttrib2(int EquipID, int AttribID) { return Attribute(EquipID, AttribID, 0); }

float EquipRules::GetEquipBaseAttribNum(int EquipID, int AttribID) {
	auto *equip = CSV::equipment_def::Get(EquipID);
	return equip ? Attributes::Column(*equip, AttribID) : 0;
}

float EquipRules::GetEquipStrengthenAttrib(int EquipID, int AttribID) {
	auto *equip = CSV::equipment_def::Find(EquipID);
	// A strengthen_id of 0 or less means that the smithy cannot improve the piece.
	auto *growth =
	    equip && equip->strengthen_id() > 0 ? CSV::equipment_strengthen_def::Get(equip->strengthen_id()) : nullptr;
	if (!growth) return 0;

	// Finds the attribute's place in the growth row; the six value columns below are read at the
	// same place.
	int i = 0;
	while (i < growth->strengthen_attribute_id().size() && growth->strengthen_attribute_id()[i] != AttribID) i++;
	if (i == growth->strengthen_attribute_id().size()) return 0;
	auto at = [i](float level, CSV::Floats a, CSV::Floats b, CSV::Floats c) {
		return a[i] * level * level + b[i] * level + c[i];
	};
	// Levels are kept by growth row, not by piece: pieces with the same strengthen_id share them.
	const StrengthenAttrib &reached = *StrengthenMoudle::GetStrengthenAttrib(1, growth->id());
	float sum = 0;
	// Level 0 must be skipped, since the formula would still yield its constant c. With a = 1, b =
	// 2 and c = 3, level 2 gives 4 + 4 + 3 = 11.
	if (reached.StrengthenLv > 0)
		sum += at(float(reached.StrengthenLv), growth->strengthen_attribute_base_value1(),
		          growth->strengthen_attribute_base_value2(), growth->strengthen_attribute_base_value3());
	if (reached.AdvancedLv > 0)
		sum += at(float(reached.AdvancedLv), growth->strengthen_attribute_grade_value1(),
		          growth->strengthen_attribute_grade_value2(), growth->strengthen_attribute_grade_value3());

	return sum * (1 + StrengthenMoudle::GetDamageShare(StrengthenKind::Equipment, growth->id()));
}

std::shared_ptr<PropInfo> EquipRules::TakeOff(int EquipIndex) {
	EquipSet &worn = PlayerData::GetHero()->EquipArray();
	// A place with ID 0 is empty.
	if (EquipIndex < 0 || EquipIndex >= int(worn.size()) || worn[EquipIndex].ID == 0) return nullptr;
	auto piece = std::make_shared<PropInfo>(std::exchange(worn[EquipIndex], {}));
	WornTime::End(*piece);
	return piece;
}

void EquipRules::PutOn(const PropInfo &prop) {
	// Needs a type from 1 to 7, for type 0 would point before the first place. What still lies
	// there is overwritten, so TakeOff has to come first.
	PropInfo &place = PlayerData::GetHero()->EquipArray()[GetEquipType(prop.ID) - 1];
	place = prop;
	// Begins on the worn copy, as the caller's piece is const and stays as it was.
	WornTime::Begin(place);
	Hero::GetTemState();
	Hero::UpdateCacheHeroEquipAttribute();
}

bool EquipRules::UseEquip(const PropInfo &prop, OperationPlace usePropPlace) {
	int type = GetEquipType(prop.ID);
	// Turns away everything in the remade world too, where the type is 0. Nothing has been changed
	// yet.
	if (type < 1 || type > 7) return false;
	// Copied before anything moves: if prop refers to the worn place itself, TakeOff would blank
	// it.
	PropInfo next = prop;
	if (auto before = TakeOff(type - 1)) {
		if (usePropPlace == OperationPlace::Normal)
			BackpackModule::PutInBackpack(before);
		else
			OutMapSystem::Instance->outBackpack.DropProp_OutMap(before);
	}
	Toast(345);
	PutOn(next);
	return true;
}

void EquipRules::UnloadEquip(int EquipIndex, OperationPlace operationPlace) {
	auto piece = TakeOff(EquipIndex);
	// An empty or impossible place ends here, without toast or update.
	if (!piece) return;
	if (operationPlace == OperationPlace::Normal)
		BackpackModule::PutInBackpack(piece);
	else
		OutMapSystem::Instance->outBackpack.propList.push_back(piece);
	Toast(346);
	Hero::GetTemState();
	Hero::UpdateCacheHeroEquipAttribute();
}
