#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/PropInfo.h"

namespace NewMap_2 {

/// What a won run on an exploration map is worth: one star to three, and what they bring.
class RunStars {
public:
	static constexpr int Most = 3;

	/// Of the run that is on. What the hero used in the last fight may cost him one.
	static int Count(int mapID, const Records<PropInfo> &usePropList);
	/// Wins the run: notes the stars, and gives what they bring beside what it has brought already. All of that is
	/// listed.
	static Records<PropInfo> Win(int mapID, int stars);
	/// The same without going there, for a map whose stars the player has.
	static Records<PropInfo> MopUp(int mapID);

	static bool ConditionsMet(CSV::Ints type, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3,
	                          const Records<PropInfo> &usePropList);
};

} // namespace NewMap_2
