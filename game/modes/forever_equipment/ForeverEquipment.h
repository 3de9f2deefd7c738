#pragma once

#include "game/app/NotYet.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"

/// The rules of permanent equipment.
class ForeverEquipment {
public:
	/// A new piece, by a row of forever_equipment_drop_def; null when there is no such row.
	static std::shared_ptr<ForeverEquipInfo> CreatForeverEquip(int DropTabID);
	/// The share of its attributes that goes to a unit: the hero (TargetType 1, PetType 0) or the pets of a type (2).
	static float GetEquipAttribChangeover(int TargetType, int PetType, int AttribID) { return NotYet(0); }
};
