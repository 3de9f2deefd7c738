#pragma once

#include "game/items/OperationPlace.h"

/// Crafting, at home and on the exploration map.
class MakeProp {
public:
	/// Makes so many units of a row of device_make: counts them against its limit, rolls and grants the results, takes
	/// the materials and tells the player. It refuses nothing: the caller has seen to it that they can be made.
	static void ToMakeProp(int PropID, int makeNum, OperationPlace operationPlace);
};
