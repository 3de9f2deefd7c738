#pragma once

#include "game/app/NotYet.h"

/// Mining with the armour suit.
class ArmorMiningModule {
public:
	/// A fight at that row of tar_pits_event was lost: it cannot be tried again for a while.
	static void EventFail(int EventID) { NotYet(); }
};
