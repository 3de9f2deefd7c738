#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/arcane_weapons/views/FilterDialog.h"

namespace Entry {

/// Breaks chosen weapons down, and shows before what they will give. One filter is for the list; the other says which
/// ones the player lets go with one tap, and is saved.
class ArcaneWeaponPanel_BreakDown : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void Init();
	void InitRight();
	void InitLeftFilter();
	void OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon);
	void OnClickLeftItem(const ArcaneWeaponWarehouse::Weapon &weapon);
	void OnClickOneKeyBreakDown();
	void OnClickBreakDown();
	void BreakDown();

	WeaponChoice ForList() { return {RightFilterLevel[RightFilterType], RightFilterEffect[RightFilterType]}; }
	WeaponChoice ForOneKey() const;

	int RightFilterType = Live;
	std::map<int, std::vector<int>> RightFilterLevel; ///< by type
	std::map<int, std::vector<std::string>> RightFilterEffect;
	ArcaneWeaponWarehouse::Weapons BreakDownWeapons; ///< what is chosen
	bool IsClickOneKeyBreakDown = false;
};

} // namespace Entry
