#pragma once

#include "game/app/Singleton.h"

namespace Entry {

/// The arcane weapons that the player owns and wears.
class ArcaneWeaponWarehouse : public Singleton_Normal<ArcaneWeaponWarehouse> {
public:
	/// What the worn ones do for something, added up: a number (isPercent 0), or a share such as 0.1 (1). Type 2 is for
	/// the hero's attributes.
	float GetWearEffectValue(int type, int param, int isPercent) { return 0; }
};

} // namespace Entry
