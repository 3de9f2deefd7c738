#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/ui/Panel.h"

namespace Entry {

/// Combines weapons into one of a better quality. For the best the player says which one he wants.
class ArcaneWeaponPanel_Synthesis : public Panel {
public:
	void Created() override;
	void Shown() override;
	void Frame() override;

private:
	void StartAnew();
	void OnClickLeftBtn(int Quality);
	void OnClickRightBtn(int Quality);
	void OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon);
	void OnClickOneKey();
	void OnClickSwitch();
	void OnClickSynthesis();
	void Synthsis();
	void InitLeftProp();
	void InitRightProp();
	void InitCenter();
	/// How many more of a quality are missing.
	int Missing(int Quality) const;
	bool IsFull() const;
	bool LacksTarget() const;

	int SeleteType = Fight;
	int LeftSeletedQuality = 2, RightSeletedQuality = 1;
	int SeleteTargetID = 0; ///< the legendary weapon that he wants
	ArcaneWeaponWarehouse::Weapons SeleteWeapons;
};

} // namespace Entry
