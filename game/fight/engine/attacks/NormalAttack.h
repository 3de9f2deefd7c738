#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// One normal attack, from the roll to hit to the last revival. Part of NewFightTypeModule.
class NormalAttack {
public:
	/// On each target in turn. DamagePara is the strength of this strike in percent.
	static std::shared_ptr<FightRecord> FightProcess(FightUnit &attacker, const FightUnits &targets, int DamagePara);
	/// On one. Gives the damage without its true part and its critical factor; 0 for a miss.
	static float FightResult(FightUnit &attacker, FightUnit &target, FightRecord &record, UnitFightRecord &hit,
	                         int DamagePara);
	/// Attack against defence. `para` scales the defence, DeleteAttNum is taken off the attack.
	static float GetFightDamage(FightUnit &attacker, FightUnit &target, float para, float DeleteAttNum);

	/// What its wounds add to a unit's whole attack (100) or defence (101), which is BaseNum.
	static float AngerAddNum(FightUnit &unit, int AttribID, float BaseNum);
	/// The same for one skill and a share of lost hit points.
	static float AngerOf(const Skill &skill, const FightUnit &unit, float lost, float BaseNum);
	/// The percent of its damage that an attack on several does to this target.
	static float FissionPara(FightUnit &attacker, const FightUnit &target);

	static bool IsAccuracy(float AccuracyNum, float ShieldNum);
	static bool IsCrit(float CritRand, float ToughnessRand);
};
