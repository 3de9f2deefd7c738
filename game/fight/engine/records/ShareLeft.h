#pragma once

#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

#include <algorithm>

/// What a unit takes along into its next fight: from 0 for who has fallen to 1.
inline float ShareLeft(const NewFightTypeUnitInfo &unit) {
	return unit.IsDead() ? 0 : std::min(unit.HpLeft() / float(unit.MaxHp), 1.0f);
}
