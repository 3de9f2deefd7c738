#pragma once

#include "game/items/PropInfo.h"

/// What the hero carries.
struct Backpack {
	int Weight = 0;
	Records<PropInfo> PropList;

	SAVED(Weight, PropList)
};
