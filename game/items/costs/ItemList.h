#pragma once

#include "game/items/PropInfo.h"
#include "game/items/costs/Costs.h"

/// "Timber*4, Shell*2", in the player's language: what something takes or brings.
std::string Listed(const Costs &items);
std::string Listed(const Records<PropInfo> &items);
