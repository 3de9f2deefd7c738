#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// What a unit of a formation fight is able to do. Attribute 100 is all attacks together, 101 all defences. Part of
/// NewFightTypeModule.
class FightAttributes {
public:
	/// As the fight uses it, with buffs, skills, talismans and totems: whole, and at least 0. The units of another
	/// player have their base alone. It needs no running fight, and changes none.
	static float GetUnitAttrib(NewFightData &fightData, FightUnit &unit, int AttribID);
	/// From the unit's record, or from its AttribDic.
	static float GetUnitBaseAttrib(NewFightData &fightData, FightUnit &unit, int AttribID);
	/// Of a monster of a line-up that is only looked at.
	static float GetMonsterAttrib(MonsterInfo &monster, int AttribID);

	/// The parts of GetUnitAttrib: what buffs, halos and skills add, the share that a switch adds on top, and the value
	/// that an assimilation imposes instead, or -1.
	static float GetAttribAdd(FightUnit &unit, int AttribID);
	static float SwitchAttrib(FightUnit &unit, int AttribID);
	static float AttribAssimilation(FightUnit &unit, int AttribID);

	/// Factors on damage, from the attacker's race and from the defender's.
	static float GetFightRaceAttPara(const FightUnit &att, const FightUnit &def);
	static float GetFightRaceDefendPara(const FightUnit &att, const FightUnit &def);
	static std::string GetUnitName(const FightUnit &unit);
};
