#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"

namespace WheelBattle {

/// The wheel battle: a new one each week.
class WheelBattle : public InSlot<WheelBattle> {
public:
	bool isFinishGuide = false;

	/// Each looks by itself whether its time has come.
	void WeeklyUpdate() { NotYet(); }
	void DayUpdate() { NotYet(); }
	void MonthUpdata() { NotYet(); }
	/// How many layers have been passed whole.
	int GetTaskPassLayerData() const { return NotYet(0); }
};

} // namespace WheelBattle
