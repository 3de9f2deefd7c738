#pragma once

#include "game/modes/festivals/GoodCards.h"

namespace IslandAssassin {
class HolidyMall;
}

/// One of the event's two shops. Part of IslandAssassinMainPanel.
class AssassinMall : public GoodCards {
public:
	void Init(IslandAssassin::HolidyMall &mall);
};
