#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"
#include "game/tasks/MainTaskInfo.h"

namespace IslandAssassin {

/// The festival's level pass, with tasks that it draws.
class HolidyTaskBook {
public:
	Records<MainTaskInfo> tasks;

	void AddExp(int Exp) { NotYet(); }
};

/// A festival with a turntable, a level pass and shops. The game service says whether it is on.
class IslandAssassin : public InSlot<IslandAssassin> {
public:
	bool ActivityIsEnable = true;
	bool OpenHolidyAddition = false; ///< its own items count twice
	HolidyTaskBook holidyTaskBook;
	bool IsLook = false; ///< the player has opened it

	/// Whether something of it can be taken.
	bool IsShowRedHint() const { return NotYet(false); }
};

} // namespace IslandAssassin
