#pragma once

#include "service/payments/Orders.h"

/// Six pages of goods for one price each, new every Friday. The stages take turns (content/service/weekly_shop.json).
namespace Service::WeeklyShop {

/// The product ids that a paid order of a page holds: those that were announced for it, for ever. Null for other
/// orders.
Json GoodsOf(State &state, const Order &order);

} // namespace Service::WeeklyShop
