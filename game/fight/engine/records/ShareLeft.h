#pragma once

#include "engine/base/Texts.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

#include <algorithm>

/// What a unit takes along into its next fight: from 0 for who has fallen to 1.
inline float ShareLeft(const NewFightTypeUnitInfo &unit) {
	return unit.IsDead() ? 0 : std::min(unit.HpLeft() / float(unit.MaxHp), 1.0f);
}

/// The hit points that a recorded share stands for. The record is rounded, but who lives has at least one.
inline int HpOfShare(double share, int maxHp) {
	int hp = Truncate(float(share * maxHp));
	return share > 0 && maxHp > 0 ? std::max(hp, 1) : hp;
}
