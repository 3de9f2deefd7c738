#pragma once

#include <string>

/// The nine clues that it takes to leave the island: rows 60000 to 60008 of island_left_auxiliary_def. Each is an item
/// that the player finds, and then puts into its place on the chart.
class EscapeClues {
public:
	static constexpr int First = 60000, Last = 60008;

	static bool IsOwned(int id);  ///< in the backpack
	static bool IsPlaced(int id); ///< on the chart
	/// Moves the item from the backpack to the chart. False, and nothing changes, when there is none.
	static bool PutIn(int id);
	static bool IsComplete();
};
