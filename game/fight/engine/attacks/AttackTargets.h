#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// Whom a normal attack hits. Part of NewFightTypeModule.
class AttackTargets {
public:
	/// An ally if the attacker is confused, whoever taunts it, or else those of GetFightTarget.
	static FightUnits GetGeneralAttackTarget(FightUnit &attacker);
	/// How many: by the hero's weapon, or by fission.
	static int GetGetGeneralAttackTargetNum(FightUnit &attacker);
	static float FissionNum(FightUnit &attacker);

	/// Those that it pursues, those that it marks, or the nearest to its own line in the first column that it reaches.
	static FightUnits GetFightTarget(FightUnit &attacker, int count);
	/// Those that still live; new ones when none does.
	static FightUnits GetPursuitTarget(FightUnit &attacker);
	static FightUnits GetSkill19001Target(FightUnit &attacker, int count);
	/// The farthest filled column behind the front that its buffs let it reach, or -1.
	static int GetAttTargetColumn(const FightUnit &attacker, int front);
};
