#pragma once

#include "service/payments/Orders.h"

/// What paid orders hold: their diamonds are credited, their lasting goods are listed at every login.
namespace Service::Purchases {

/// Whether a paid order held the goods, also inside others.
bool Owns(State &state, int64_t user, std::string_view productID);

} // namespace Service::Purchases
