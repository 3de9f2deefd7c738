#pragma once

#include "game/items/costs/Costs.h"

/// What it takes to bring a place of the suit to that level.
Costs StrengthenCost(int level);
