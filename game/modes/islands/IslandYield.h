#pragma once

#include "game/items/PropInfo.h"

/// What islands yield for the minutes that somebody holds them. Islands are named by their full ids.
namespace IslandsPlunder::IslandYield {

/// Minutes for one yield; 0 for an island without any, or one that no table knows.
int RateOf(int islandID);
/// What so many minutes bring, in the order of the table.
Records<PropInfo> Goods(int islandID, int minutes);
/// Gives it to the player.
Records<PropInfo> Grant(int islandID, int minutes);

/// Draws one of the extras of a long stay: its place in the island's lists, or -1 for none.
int RandomDrop(int islandID, int minutes);
/// That one; null for none.
std::shared_ptr<PropInfo> OtherDrop(int islandID, int index);

} // namespace IslandsPlunder::IslandYield
