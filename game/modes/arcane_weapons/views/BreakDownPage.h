#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/ui/Panel.h"

namespace Entry {

/// Breaks chosen weapons down, and shows before what they will give. The filter says which ones the player lets go with
/// one tap; it is saved.
class ArcaneWeaponPanel_BreakDown : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void Init();
	void OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon);
	void OnClickOneKeyBreakDown();
	void OnClickBreakDown();

	void InitFilter();
	void AddToggle(const std::string &name, const std::string &text, bool isOn, std::function<void()> toggle);
	std::vector<int> &Levels() const;
	std::vector<std::string> &Effects() const;

	int RightFilterType = Live;
	ArcaneWeaponWarehouse::Weapons BreakDownWeapons; ///< what is chosen
	bool IsClickOneKeyBreakDown = false;
};

} // namespace Entry
