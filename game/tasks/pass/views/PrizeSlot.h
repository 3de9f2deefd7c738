#pragma once

#include "engine/scene/Node.h"
#include "game/tasks/pass/Prize.h"

/// Fills what layouts place with <prize>. A tap tells all about the item.
namespace PrizeSlot {

/// Shows the prize at that place of the list, or hides the slot when there is none.
void Show(const NodeRef &slot, const std::vector<Prize> &prizes, size_t index);
/// Empties a list and puts a copy of the template there for each.
void Fill(const NodeRef &list, const NodeRef &slot, const std::vector<Prize> &prizes);

} // namespace PrizeSlot
