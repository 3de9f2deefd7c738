#pragma once

namespace Entry {

/// A weapon with abilities of its own.
struct ArcaneWeapon {
	int id = 0; ///< row of addition_attribute_equipment_def
};

} // namespace Entry
