#pragma once

/// The hints that chapter 2 gives: talking turtles and what a summoning needs.
class PlayerTipsModule {
public:
	static void InitSummonMaterialNum() {}
	/// Makes the turtles, or lets them tell something else.
	static void UpdateTurtlesInfo() {}
};
