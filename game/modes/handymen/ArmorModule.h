#pragma once

#include "game/app/NotYet.h"

#include <string>

/// The armour suit.
class ArmorModule {
public:
	/// The suit's bonus of a kind: 1 hours off its repair, 2 hours off the wait after a lost fight.
	static int GetSuitEffect(int type) { return NotYet(0); }
	/// What the suit adds to a hero's attribute.
	static int GetArmorHeroAttrib(int AttribID) { return NotYet(0); }
	/// Whether a pair of parts is in the bag or worn.
	static bool IsHaveArmorPair(int pair) { return NotYet(false); }
	/// Brings the suit's values back to their limits.
	static void CorrectionData() { NotYet(); }
	/// What screens say of a form, and of what a suit does.
	static std::string GetArmorFormDesc(int form) {
		NotYet();
		return {};
	}
	static std::string GetSuitEffectDesc(int type, int para1, int para2, int para3) {
		NotYet();
		return {};
	}
};
