#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/ui/Panel.h"

namespace Entry {

/// Arcane weapons side by side, with a mark for those that are chosen, locked or worn. Layouts place it with
/// <weaponlist>.
class WeaponList : public Panel {
public:
	using Weapon = ArcaneWeaponWarehouse::Weapon;
	std::function<void(const Weapon &)> tapped, held; ///< the second after a long press
	void Show(const ArcaneWeaponWarehouse::Weapons &weapons, const ArcaneWeaponWarehouse::Weapons &chosen);

	void Created() override;
};

/// Which weapons a list shows: of which totem, and of one element or all. Without the first button the type stays.
class WeaponFilter : public Panel {
public:
	int type = Fight, fivePhases = 无; ///< no element counts for the totem of life, whose weapons have none
	std::function<void()> changed;
	ArcaneWeaponWarehouse::Weapons Matches() const;
	/// Begins with the totem on which something is worn.
	void Begin();
	/// For that totem alone.
	void BeginFor(int weaponType);

	void Created() override;

private:
	void ShowChoice();
};

} // namespace Entry
