#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class moire_def;
}

/// The spectrum on the first island. Its decoded picture tells how many pieces each of three stones wants; the pieces
/// are only shown to the stone, not taken.
class SpectrumRiddle {
public:
	static constexpr int Decoder = 10068; ///< a material

	/// The one drawn for this game.
	static const CSV::moire_def *Variant();

	/// Stones count from 1.
	static Cost Wanted(int stone);
	static bool IsOpen(int stone);
	static bool AllOpen();
	/// Opens the stone if the amount is the right one. The last one brings the reward.
	static bool Try(int stone, int amount);
};
