#pragma once

#include "game/app/NotYet.h"

/// Takes the player from map to map.
class MapJumpModule {
public:
	static void MapJump(int MapID, bool enter) { NotYet(); }
};
