#pragma once

#include "game/app/NotYet.h"

/// The hints that chapter 2 gives: talking turtles and what a summoning needs.
class PlayerTipsModule {
public:
	static void InitSummonMaterialNum() { NotYet(); }
	/// Makes the turtles, or lets them tell something else.
	static void UpdateTurtlesInfo() { NotYet(); }
};
