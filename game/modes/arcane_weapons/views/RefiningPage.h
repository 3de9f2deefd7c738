#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/ui/Panel.h"

#include <map>

namespace Entry {

/// Draws new abilities for a weapon, and shows them beside the old ones until the player keeps them. Which ones stay is
/// chosen in the box "EntryLock".
class ArcaneWeaponPanel_Refined : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void InitLeft();
	void InitRight();
	void Select(const ArcaneWeaponWarehouse::Weapon &weapon);
	void OnClickRefined();
	void InitEntryLock();
	void OnClickLock(int row);
	void OnClickLockEntryTrue();

	ArcaneWeaponWarehouse::Weapon seleteWeapon;
	std::map<std::string, bool> LockStateChange; ///< by code, until the box is confirmed
};

} // namespace Entry
