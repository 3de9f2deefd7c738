#pragma once

/// What the rules of the exploration maps know by its number. Types of items that are found only there, and single
/// items as the second half of such a pair.
namespace NewMap_2::MapItems {

enum Types : int { Tool = 8, Plan = 703, Arrow = 801 };      ///< a plan's id is that of its building
enum Tools : int { EmptyBottle = 70018, LavaKey = 71003 };   ///< to draw water; what events of type 15 ask for
enum Materials : int { SmallNet = 70016, LargeNet = 70017 }; ///< each harpooned fish takes three
enum Pieces : int { Harpoon = 20001, Javelin = 20004, Torch = 20014, LavaSuit = 21001, HandCrossbow = 30000 };

} // namespace NewMap_2::MapItems
