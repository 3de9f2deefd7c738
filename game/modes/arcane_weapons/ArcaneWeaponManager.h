#pragma once

namespace Entry {

/// Making and growing arcane weapons.
class ArcaneWeaponManager {
public:
	/// Makes as many new weapons of a row of addition_attribute_equipment_def.
	static void DropWeapon(int id, int num) {}
};

} // namespace Entry
