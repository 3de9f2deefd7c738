#pragma once

#include "game/items/PropInfo.h"

namespace CSV {
class part_respond_event_def;
}

namespace VolcanicIsland {

/// What the island's riddles do to the elements behind which they stand. Each call does all of it at once, so that no
/// save knows half a solution.
class IslandElement {
public:
	/// Used up, stamped and counted, with the drops of its row, which a list shows under that title.
	static void Solve(int id, int title);
	/// Used up, stamped and counted, without any drop.
	static void Complete(int id);
	/// Used up and no more, if the game has met it.
	static void UseUp(int id);
	/// Gives the drops of its row alone.
	static void Reward(const CSV::part_respond_event_def &row, int title);
	static void Give(const Records<PropInfo> &items, int title);
	static void Report(const char *what, const char *value = "*");

	static constexpr int YouGet = 2780, YouReceived = 2790; ///< titles
};

} // namespace VolcanicIsland
