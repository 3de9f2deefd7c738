#pragma once

#include "game/modes/museum/collection/PlaceObject.h"

#include <string_view>

namespace Museum {

/// What the museum is worth: its collection value. Part of Museum.
class MuseumScore {
public:
	/// Works out the present value, and notes the highest.
	static void UpdateScore();
	/// What it would be with other things on the map.
	static int GetScore(const Records<PlacedInfo> &placed);
	/// Notes it for the rank lists.
	static void RecordsRankScore();
};

}
