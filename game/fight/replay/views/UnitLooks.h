#pragma once

#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

struct Sprite;

/// The name, the pictures and the place of a unit of a formation. One whose row is missing has no picture.
namespace UnitLooks {

std::string Name(const FightUnit &unit);
/// As it stands on the board, and its head for lists.
const Sprite *Picture(const FightUnit &unit);
const Sprite *Icon(const FightUnit &unit);
/// The icon of the buff that a skill lays.
const Sprite *BuffIcon(int skill);
/// The middle of its cells, from the middle of the board.
Vec2 GetUnitPosition(const FightUnit &unit);

} // namespace UnitLooks
