#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// The six effects of the combinations of a side's totems. They pass by shields, caps and wounds, and leave a hint.
/// Part of NewFightSkillModule.
class FightTotems {
public:
	/// Heals both sides at the end of a round. Whether somebody had wounds.
	static bool TotemRestoreHp(NewFightData &fightData);
	/// Strikes both sides as the fight begins.
	static void TotemTotaldamage(NewFightData &fightData);

	// Around each hit of a normal attack; `unit` is the attacker.

	/// What the defender is left to take. Some of the rest goes back.
	static float TotemReduceDamage(NewFightData &fightData, FightUnit &unit, float damage);
	static void TotemRestoreHpByDamage(NewFightData &fightData, FightUnit &unit, float damage);
	static void TotemReduceAttrib(NewFightData &fightData, FightUnit &unit, FightUnit &defendUnit);
	static void TotemIntensifyAtt(NewFightData &fightData, FightUnit &unit);
};
