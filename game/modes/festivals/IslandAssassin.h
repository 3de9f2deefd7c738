#pragma once

#include "game/app/Singleton.h"

namespace IslandAssassin {

/// The festival's level pass.
class HolidyTaskBook {
public:
	void AddExp(int Exp) {}
};

/// A festival with a turntable, a level pass and shops. The game service says whether it is on.
class IslandAssassin : public Singleton_Normal<IslandAssassin> {
public:
	bool ActivityIsEnable = true;
	bool OpenHolidyAddition = false; ///< its own items count twice
	HolidyTaskBook holidyTaskBook;
	bool IsLook = false; ///< the player has opened it
};

} // namespace IslandAssassin
