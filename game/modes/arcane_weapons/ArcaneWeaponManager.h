#pragma once

#include <string>
#include <vector>

namespace Entry {

/// Making and growing arcane weapons.
class ArcaneWeaponManager {
public:
	/// Makes as many new weapons of a row of addition_attribute_equipment_def.
	static void DropWeapon(int id, int num) {}
	/// Abilities in the store that no weapon has, by their codes.
	static std::vector<std::string> GetUseLessEntryCodes() { return {}; }
};

} // namespace Entry
