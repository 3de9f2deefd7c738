#pragma once

#include "game/items/costs/Costs.h"

/// What is drawn by chance around the altar: how many of its five materials it wants, once for a game, and the four
/// talking turtles, anew every day.
class PlayerTipsModule {
public:
	static constexpr int Turtles = 4;

	static void InitSummonMaterialNum();
	static Costs Offering();
	/// The materials of which the player has too few.
	static std::vector<int> GetMaterialID();
	/// One of the turtles has a material that the player lacks, and one more talks of its own colour.
	static void UpdateTurtlesInfo();

	/// Draws what a save lacks.
	static void Mend();
};
