#pragma once

#include <functional>

namespace SpringFestival {

/// The Spring Festival: a couplet of fourteen words, and a tree that grows with fertilizer.
class SpringFestivalData {
public:
	/// A word that the player has already becomes fertilizer: the callback gets the id and count of that. For other
	/// items nothing happens.
	static void WordToFertilizer(int pType, int pID, int pNum, const std::function<void(int id, int num)> &callback);
};

} // namespace SpringFestival
