#pragma once

#include "game/items/costs/Costs.h"

#include <functional>

namespace Museum {

/// Pays for something of which diamonds or the tournament's coins may be a part of the price: the service takes those
/// first. `paid` does the granting, also when the screen has gone; with too little of anything nothing is taken, and
/// the player is told.
void PayCosts(Costs costs, std::string_view reason, std::function<void()> paid);

}
