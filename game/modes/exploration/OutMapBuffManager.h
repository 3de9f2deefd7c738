#pragma once

#include "game/app/NotYet.h"

namespace NewMap_2 {

/// The buffs of one unit on an exploration map.
class OutMapBuffManager {
public:
	void AddBuff(int buffID) { NotYet(); }
	void RemoveBuff(int buffID) { NotYet(); }
	void ClearBuff() { NotYet(); }
	/// The unit calls it in each frame in which it lives.
	void OnUpdate() { NotYet(); }

	/// What they add to an attribute, and by what factor they raise it.
	float GetBuffAttributeEffect(int attributeID) const { return NotYet(0); }
	float GetBuffAttributeEffectPercentage(int attributeID) const { return NotYet(1); }
};

} // namespace NewMap_2
