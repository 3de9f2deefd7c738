#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"

#include <vector>

struct NewFightData;

namespace DailyBuff {

/// The buffs that the player chose for today.
class DailyBuffModule : public InSlot<DailyBuffModule> {
public:
	/// What they add to an attribute of the hero (TargetType 1) or the pets (2): a number (isPercent 0) or percent (1).
	int GetBuffEffect(int AttribID, int TargetType, int isPercent) { return NotYet(0); }
	/// Ends those whose time is over.
	void ClearBuffByTime() { NotYet(); }
	/// Notes in the player's units of a formation what they give them.
	static void InitUnitDailyBuff(NewFightData &data) { NotYet(); }
	/// How rare a row of Daily_buff_def is, in words.
	static std::string GetBuffGradeName(int buffID) { return NotYet(std::string()); }

	std::vector<int> buffIdList; ///< those that work now
};

}
