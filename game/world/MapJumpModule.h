#pragma once

#include "game/world/MapIds.h"

/// Takes the player from map to map at once: closes the screen of the one and opens that of the other.
class MapJumpModule {
public:
	/// With `intoMap` the hero goes there too.
	static void MapJump(int MapID, bool intoMap);
	/// Type 4 is an exploration map, 3 one of the older kind.
	static void MapJump(int MapType, int MapID);
};
