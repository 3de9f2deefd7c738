#pragma once

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/ui/Panel.h"

namespace Entry {

/// The two totems with what is worn on them, and what all of it does.
class ArcaneWeaponPanel_HomePage : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void Init(int type);
	void OnClickPlace(int type, int place);
	void Choose(int type, int place);
	void Offer();
};

/// The store: one weapon with all that it does, and the way onto its totem.
class ArcaneWeaponPanel_Warehouse : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void InitContent();
	void InitDown();

	ArcaneWeaponWarehouse::Weapon selectedWeapon;
};

} // namespace Entry
