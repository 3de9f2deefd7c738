#pragma once

#include "game/app/NotYet.h"
#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <functional>

namespace SpringFestival {

/// The Spring Festival: a couplet of fourteen words, and a tree that grows with fertilizer.
class SpringFestivalData {
public:
	static bool IsOpen() { return NotYet(false); }
	/// A word that the player has already becomes fertilizer: the callback gets the id and count of that. For other
	/// items nothing happens.
	static void WordToFertilizer(int pType, int pID, int pNum, const std::function<void(int id, int num)> &callback);
	/// Up to three gifts beside what an event on a map yields.
	static Records<PropInfo> ExtraDrop2(int eventID) { return NotYet(Records<PropInfo>()); }
};

} // namespace SpringFestival
