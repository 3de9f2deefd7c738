#pragma once

#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

/// What the player owns for the museum and has not put up, and what he may have at all. Part of Museum.
class MuseumCollection {
public:
	/// Of an item type from 407 to 410, as for the next two.
	static void AddProp(int type, int id, int count);
	static int GetPropCount(int type, int ID);
	/// False when there were too few; those are gone then.
	static bool DeletePropCount(int type, int ID, int count);

	/// Whether the player may have it: an artifact, a companion or a place in a rank list opens it.
	static bool IsUnlock(PlaceType type, int id);
	/// What a decoration still waits for; "" for one that can be made.
	static std::string LockedUntil(int decorationID);
	/// The same for other conditions of this kind; `all` wants each of them.
	static bool ConditionIsFinish(bool all, CSV::Ints types, CSV::Ints para1, CSV::Ints para2,
	                              const CSV::Ints *para3 = nullptr);
	/// The highest level of a family that its table has.
	static int MaxLv(const PlaceObject &thing);

	/// Lists every decoration that can be made, gives one of each exhibit that is open now, and raises all to the level
	/// that the player has reached.
	static void Refresh();
	/// Lets the showroom's decoration follow the showroom.
	static void ShowroomDecorationIDUpgrade();
	/// The showroom as it stands on the map, at each of its levels.
	static constexpr int showroomDecorationIDList[] = {11000, 11001, 11002};
	static bool IsShowroomDecoration(int id);
	/// Whether it stands on the own map, where it can be entered.
	static bool IsShowroomUp();
};

}
