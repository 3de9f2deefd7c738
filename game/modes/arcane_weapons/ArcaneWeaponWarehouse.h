#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"
#include "game/save/Records.h"

namespace Entry {

struct ArcaneWeapon;

/// The arcane weapons that the player owns and wears, and what he has bought for finding more.
class ArcaneWeaponWarehouse : public InSlot<ArcaneWeaponWarehouse> {
public:
	/// What they add to the units that come of a recipe: a number (isPercent 0) or a share (1).
	float GetMakePropEffectValue(int type, int deviceType, int recipe, int isPercent) { return NotYet(0); }
	/// What the worn ones do for something, added up: a number (isPercent 0), or a share such as 0.1 (1). Type 2 is for
	/// the hero's attributes.
	float GetWearEffectValue(int type, int param, int isPercent) { return NotYet(0); }
	/// Those in the slots of a kind, null where one is empty. Kind 2 are the totems of fights.
	Records<ArcaneWeapon> GetWearedWeapon(int type) { return NotYet(Records<ArcaneWeapon>()); }

	/// Purchases that raise the chances of arcane weapons for some hours.
	bool IsBuy5001() const { return IsRunning("Buy5001Time", "Buy5001Num"); }
	bool IsBuy5002() const { return IsRunning("Buy5002Time", "Buy5002Num"); }
	/// By the goods, 5001 or 5002: they last so many hours longer, or begin now.
	static void AddHours(int goods, int hours);
	static int64_t SecondsLeft(int goods);

	bool IsShowed = false;       ///< the exchange of totems has been shown
	bool IsShowRedPoint = false; ///< there is something new in it
	/// Whether nothing more can be exchanged there.
	bool IsExchangShopLimit() const { return NotYet(false); }

private:
	static bool IsRunning(const char *start, const char *hours);
};

} // namespace Entry
