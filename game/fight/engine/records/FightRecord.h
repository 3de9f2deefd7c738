#pragma once

#include "game/fight/engine/records/UnitStates.h"

/// One hit or healing, as the unit that received it shows it.
struct UnitFightRecord {
	int UnitCode = 0;
	int UnitHp = 0, AttUnitHp = 0; ///< left afterwards: its own, and those of the attacker
	/// "57_普攻", "85_暴击" or "0_MISS" for a normal attack, else the coloured number of a skill.
	std::string InjuredDesc;
	std::string AttDesc;                         ///< "12_反伤" when damage went back to the attacker
	Exchanged<float> InjureNum;                  ///< what a skill came to
	std::vector<std::string> SpecialDamageList;  ///< lines for true damage
	std::vector<std::string> SpecialDamageList2; ///< lines of talismans

	SAVED(UnitCode, UnitHp, AttUnitHp, InjuredDesc, AttDesc, InjureNum, SpecialDamageList, SpecialDamageList2)
};

/// Where one use of a skill is aimed.
struct SkillEffectsRecord {
	enum Aim { AtPlace = 0, AtSide = 1, AtItself = 2, AtUnits = 3 };

	int AttUnitCode = 0, DefendUnitCode = 0; ///< of a protection: who steps in, and for whom
	int SkillID = 0, EffectID = 0;
	int PointToCamp = 0; ///< 1 the player's side, 2 the enemy's
	int PointToType = AtPlace;
	int PointTypeTargetNum = 0;
	std::vector<int> PointToUnitCode;

	SAVED(AttUnitCode, DefendUnitCode, SkillID, EffectID, PointToCamp, PointToType, PointTypeTargetNum, PointToUnitCode)
};
/// By effect.
using SkillEffectsRecords = OrderedMap<int, std::vector<SkillEffectsRecord>>;

/// One action of a formation fight: a normal attack, the skills that a unit uses on one occasion, or the end of a
/// round.
struct FightRecord {
	int AttCode = 0;                          ///< who acts; 0 at the end of a round
	int TriggerTime = 0, TriggerTimePara = 0; ///< the occasion of its skills
	Exchanged<bool> IsGiddiness;              ///< it attacked while confused
	Exchanged<bool> IsBeProtection;
	int ProtectionID = 0;
	int BaseDamage = 0; ///< of a normal attack, on its last target
	std::vector<int> SkillID, NormalAttSkillID;
	SkillEffectsRecords skillEffectsRecords;
	/// The hits: of a normal attack by the number of the target, of skills by their effect.
	OrderedMap<int, std::vector<UnitFightRecord>> DefendCode;

	// The rest is by unit code.
	OrderedMap<int, std::vector<std::string>> UnitTriggerBuffDic; ///< skill, "_" and what its buff came to
	OrderedMap<int, Records<NewFightBuffInfo>> StarBuff, EndBuff; ///< the units' own buffs, which go on changing
	OrderedMap<int, int> ReLiveSelfDic, BeReLiveDic;              ///< hit points with which it rose again
	OrderedMap<int, int> UnitHpDic;
	OrderedMap<int, std::vector<std::string>> UnitTriggerTalisman; ///< talisman, "_" and what it came to

	SAVED(AttCode, TriggerTime, TriggerTimePara, IsGiddiness, IsBeProtection, ProtectionID, BaseDamage,
	      (SkillID, UnlessEmpty), (NormalAttSkillID, UnlessEmpty), (skillEffectsRecords, UnlessEmpty),
	      (DefendCode, UnlessEmpty), (UnitTriggerBuffDic, UnlessEmpty), (StarBuff, UnlessEmpty), (EndBuff, UnlessEmpty),
	      (ReLiveSelfDic, UnlessEmpty), (BeReLiveDic, UnlessEmpty), (UnitHpDic, UnlessEmpty),
	      (UnitTriggerTalisman, UnlessEmpty))
};
