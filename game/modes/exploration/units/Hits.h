#pragma once

#include <optional>

namespace NewMap_2 {

/// What can be hit, as arrows name it.
enum class HitTarget { Monster = 1, Building = 2, Player = 3 };

/// How much a thrown weapon or an arrow (`bulletID` above 0) hurts. With a unit's own number it may hurt that one more.
/// None for a weapon without a row.
std::optional<int> DamageOf(int equipID, int bulletID, HitTarget target, int unitID = 0);
/// Whether an arrow gives its buffs to such a target.
bool GivesBuffs(int bulletID, HitTarget target);

} // namespace NewMap_2
