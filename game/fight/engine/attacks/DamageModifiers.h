#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// What buffs, passive effects and always-on skills do to the damage of a normal attack. Each step takes the whole part
/// of the damage so far. Part of NewFightSkillModule.
class DamageModifiers {
public:
	/// With the attacker's bonuses.
	static float DamageStrengthen(FightUnit &attacker, float BaseDamage);
	/// The attacker's true damage of one effect. Of several sources the last counts.
	static float AddRealDamage(FightUnit &attacker, float BaseDamage, int effect);
	/// After the target's reductions.
	static float DamageWeaken(FightUnit &target, float BaseDamage);
	/// What is left when allies have taken their share: those with a guard's buff, and those whom its own skills call.
	static float ProtectionUnitBuff(FightUnit &target, float BaseDamage, FightRecord &record);
	static float ProtectionUnit(FightUnit &target, float BaseDamage, FightRecord &record);
	/// Heals the attacker by a share of the damage.
	static void Vampire(FightUnit &attacker, FightUnit &target, float BaseDamage);
};
