#pragma once

#include "engine/base/Global.h"

#include <string>
#include <vector>

namespace Entry {

/// Making and growing arcane weapons.
class ArcaneWeaponManager {
public:
	static inline Global<bool> IsShowRedPoint; ///< there is something new to see
	static bool IsEnable() { return false; }
	/// Makes as many new weapons of a row of addition_attribute_equipment_def.
	static void DropWeapon(int id, int num) {}
	/// Abilities in the store that no weapon has, by their codes.
	static std::vector<std::string> GetUseLessEntryCodes() { return {}; }
};

} // namespace Entry
