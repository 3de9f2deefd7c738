#pragma once

#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

/// How things come onto the map and off it again. What is placed is taken from what the player owns, and comes back to
/// it. Part of Museum.
class MuseumPlacing {
public:
	/// Works out the map's cells from the areas that are open and from what stands there. What cannot stand where it
	/// was saved goes back to the player's own.
	static void InitMapData();

	/// Whether such a thing fits with its lower left cell there; with `cache`, also beside what waits to be confirmed.
	static bool AblePlace(PlaceType type, int id, Coordinate cell, bool cache);
	/// Null when it does not fit, or the player has none left.
	static std::shared_ptr<PlacedInfo> Place(PlaceType type, int id, Coordinate cell);
	/// Gives it back to the player. False when it no longer stands there.
	static bool Remove(const std::shared_ptr<PlacedInfo> &thing);
	static void RemoveAll();

	/// Whether one that stands already would fit there; its own cells do not count.
	static bool AbleMove(const PlacedInfo &thing, Coordinate cell);
	static bool Move(PlacedInfo &thing, Coordinate cell);

	/// What waits to be confirmed keeps its cells from other such things.
	static void AddCacheObstacle(PlaceType type, int id, Coordinate cell);
	static void RemoveCacheObstacle(PlaceType type, int id, Coordinate cell);
	static void RemoveAllCacheObstacle();

	static bool IsAreaUnlocked(int area);
	static void UnlockArea(int area);
};

}
