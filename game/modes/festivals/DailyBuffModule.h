#pragma once

#include "game/app/NotYet.h"
#include "game/app/Singleton.h"

#include <vector>

namespace DailyBuff {

/// The buffs that the player chose for today.
class DailyBuffModule : public Singleton_Normal<DailyBuffModule> {
public:
	/// What they add to an attribute of the hero (TargetType 1) or the pets (2): a number (isPercent 0) or percent (1).
	int GetBuffEffect(int AttribID, int TargetType, int isPercent) { return NotYet(0); }
	/// Ends those whose time is over.
	void ClearBuffByTime() { NotYet(); }

	std::vector<int> buffIdList; ///< those that work now
};

}
