#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// What keeps a unit from acting, turns it on its own side or hides it. Control is rolled anew for every question. Part
/// of NewFightSkillModule.
class UnitControl {
public:
	/// In a simulation both also leave their answer in the unit's flag of the same name.
	static bool IsCanAtt(FightUnit &unit);
	static bool IsCanUseSkill(FightUnit &unit);

	enum class Deed { Attack = 1, Skill = 2 };
	/// The skill that turns the deed against the unit's own side, or null.
	static const Skill *TargetTransfer(FightUnit &unit, Deed deed);

	static bool Hide(FightUnit &unit);
	static bool Hide(FightUnit &unit, int RoundNum);
	/// Who resists hiding sees through it.
	static bool IsIgnoreHide(FightUnit &attacker, FightUnit &target);
	static bool TargetIsCanBeFind(FightUnit &attacker, FightUnit &target);
	/// What buffs add to its view.
	static float GetViewAdd(FightUnit &unit);
};
