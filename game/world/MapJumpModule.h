#pragma once

/// Takes the player from map to map.
class MapJumpModule {
public:
	static void MapJump(int MapID, bool enter) {}
};
