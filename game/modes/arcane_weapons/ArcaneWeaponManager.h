#pragma once

#include "engine/base/Global.h"
#include "game/app/NotYet.h"

#include <string>
#include <vector>

namespace Entry {

struct TotemFightData;

/// Making and growing arcane weapons.
class ArcaneWeaponManager {
public:
	static inline Global<bool> IsShowRedPoint; ///< there is something new to see
	static bool IsEnable() { return NotYet(false); }
	/// Makes as many new weapons of a row of addition_attribute_equipment_def.
	static void DropWeapon(int id, int num) { NotYet(); }
	/// Sets what the elements of each side gain against those of the other.
	static void CheckRestraintRelationship(TotemFightData &data1, TotemFightData &data2) { NotYet(); }
	/// What the totems of a side do, line by line; nothing when it wears none.
	static std::vector<std::string> StatisticsWearData(const TotemFightData &data) {
		return NotYet(std::vector<std::string>());
	}
	/// Abilities in the store that no weapon has, by their codes.
	static std::vector<std::string> GetUseLessEntryCodes() {
		NotYet();
		return {};
	}
};

} // namespace Entry
