/*
 * Picks equipment out of the backpack for automatic gathering and wears it down. Plainest does the
 * choosing and Against narrows it to a name that suits the monster, falling back to Plainest when
 * there is none. Use then takes the durability off the chosen piece, writes the wear into the
 * records and removes the piece once nothing is left, so a caller has to pick again after it
 * returns false.
 */
#include "game/fight/encounters/gathering/BagGear.h"

#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "tables/equipment_def.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"

// Null for what is not equipment, has no row or is of another type.
static const CSV::equipment_def *RowOfType(const PropInfo &piece, int equipType) {
	auto *row = piece.Type == PropType::Equipment ? CSV::equipment_def::Find(piece.ID) : nullptr;
	return row && row->equip_type() == equipType ? row : nullptr;
}

std::shared_ptr<PropInfo> BagGear::Plainest(int equipType, int nameID) {
	int stars = 5; // too fine
	std::shared_ptr<PropInfo> plainest;
	for (const auto &piece : PlayerData::GetbackpackInfo()->PropList) {
		auto *row = equipType ? RowOfType(*piece, equipType) : nullptr;
		// Strictly fewer stars win, so pieces of five stars or more are passed over, and among
		// equals the first in the bag is kept: of 3, 1 and 1 stars the second piece. A type of 0
		// finds nothing.
		if (!row || (nameID && row->name_id() != nameID) || row->equip_star() >= stars) continue;
		stars = row->equip_star();
		plainest = piece;
	}
	return plainest;
}

std::shared_ptr<PropInfo> BagGear::Against(int monsterID, int equipType) {
	// Each has four names in the order of the attacks: plain, fire, thunder, poison.
	constexpr int Weapon = 1, FirstWeaponName = 1, Clothes = 3, FirstClothesName = 10, Kinds = 4;
	auto *monster = CSV::monster_def::Find(monsterID);
	auto *attributes = monster ? CSV::monster_attribute::Find(monster->monster_attribute()) : nullptr;
	if (!attributes || (equipType != Weapon && equipType != Clothes)) return Plainest(equipType);

	auto suits = [&](int kind) {
		return equipType == Weapon ? Attributes::Column(*attributes, Attributes::FirstDefence + kind) == 0
		                           : Attributes::Column(*attributes, Attributes::FirstAttack + kind) > 0;
	};
	int kind = 0;
	while (kind < Kinds && !suits(kind)) kind++;
	// If the monster lacks defence against thunder alone, kind is 2 and the weapon name 3; if it
	// attacks with fire alone, kind is 1 and the clothes name 11. When no kind suits, kind is 4
	// and the remainder leads back to the plain name.
	auto suited = Plainest(equipType, (equipType == Weapon ? FirstWeaponName : FirstClothesName) + kind % Kinds);
	return suited ? suited : Plainest(equipType);
}

int BagGear::PlainestRow(int equipType) {
	for (const CSV::equipment_def &row : CSV::equipment_def::ms_table)
		if (row.equip_type() == equipType && row.equip_star() == 1) return row.id();
	return 0;
}

int BagGear::AllDurability(int equipType) {
	int sum = 0;
	for (const auto &piece : PlayerData::GetbackpackInfo()->PropList)
		if (RowOfType(*piece, equipType)) sum = NumFormat::Sum(sum, piece->Durable);
	return sum;
}

bool BagGear::Use(const std::shared_ptr<PropInfo> &piece, AcquisitionEventRecords &records) {
	constexpr int Broke = 4201; // a text
	bool isSpared = GearWear::IsSpared();
	records.ThriftyTriggerTimes += isSpared;
	// Capped at what is left, so the records hold the real loss: 3 durability at a cost of 5
	// counts as 3 and leaves 0, which breaks the piece.
	int wear = isSpared ? 0 : std::min(piece->Durable, GearWear::CostOf(piece->ID));
	std::string name = PropModule::GetPropName(piece->Type, piece->ID);
	records.EquipWearNum[name] += wear;
	piece->Durable -= wear;
	if (piece->Durable > 0) return true;
	Toast(Format(Word(Broke), name));
	// Compares pointers, so a like piece beside it stays. Callers should pass a pointer of their
	// own, as Plainest returns, not a reference into this list.
	std::erase(PlayerData::GetbackpackInfo()->PropList, piece);
	return false;
}
