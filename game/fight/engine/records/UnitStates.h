#pragma once

#include "game/fight/engine/records/Exchanged.h"
#include "game/save/Records.h"

// What a unit of a formation fight carries with it. Rounds count from 1; an action count is the number of actions that
// its round had seen by then.

/// A buff on a unit, or on a whole side.
struct NewFightBuffInfo {
	bool IsUse = false; ///< a delayed damage has begun
	int ID = 0;         ///< the skill that laid it
	int EffectID = 0;
	int type = 0; ///< 1 beneficial, 2 harmful
	int AddRound = 0;
	/// Rounds that it lasts; below 1 to the end. A purification has -1 while it waits, then the round in which it
	/// worked.
	int ContinueRound = 0;
	int AttCode = 0, DefendCode = 0; ///< who laid it, who carries it
	int StackNum = 1;
	int CalculationResult = -1;                                     ///< the value that an assimilation imposes
	float Para = 1;                                                 ///< strength of the skill
	OrderedMap<std::string, std::vector<int>> PurificationBuffData; ///< buffs that it removed, by unit code

	bool IsOverIn(int round) const { return ContinueRound > 0 && round >= int64_t(AddRound) + ContinueRound; }
	SAVED(IsUse, ID, EffectID, type, AddRound, ContinueRound, AttCode, DefendCode, StackNum,
	      (PurificationBuffData, UnlessEmpty))
};

/// What a unit has done in a fight.
struct FightStatistic {
	int DSP = 0; ///< damage dealt
	int TakeDamage = 0;
	int Treat = 0; ///< healing done

	SAVED(DSP, TakeDamage, Treat)
};

/// A fallen unit that a skill holds at the brink, with one hit point, until it is healed or its time is up.
struct EndangeredData {
	int SkillID = 0, InitiatorLv = 0;
	bool IsActivate = false;
	int StartRoundNum = 0;
	int ReliveRoundNum = 0; ///< 0 until it is healed
	int MaxRoundNum = 0;    ///< in which it falls for good
	int AddHp = 0;

	SAVED(SkillID, InitiatorLv, IsActivate, StartRoundNum, ReliveRoundNum, MaxRoundNum, AddHp)
};

/// An effect that works on a unit for some rounds without being a buff: nothing removes it.
struct PassiveEffectsData {
	int SkillID = 0, EffectID = 0;
	bool IsActivity = false;
	int AttTarget = 0; ///< code of the unit that laid it; 0 when the whole side did
	int StartRound = 0, StartActivityTimes = 0, EndRound = 0;
	int CalculationResult = -1; ///< the value that an assimilation imposes

	bool ActiveIn(int round) const { return StartRound <= round && round <= EndRound; }
	/// In its first round it shows only from the action that laid it.
	bool ShowsAt(int round, int action) const {
		return ActiveIn(round) && (StartRound < round || StartActivityTimes <= action);
	}
	SAVED(SkillID, EffectID, IsActivity, AttTarget, StartRound, StartActivityTimes, EndRound)
};

/// Whom a passive skill has fired for.
struct PassiveTriggerRecord {
	int SkillID = 0;
	std::vector<int> UnitTargetCode;
	int StartRound = 0;

	SAVED(SkillID, StartRound, UnitTargetCode)
};

/// Takes damage in a unit's place, until it is used up or EndRound begins.
struct ShieldData {
	int SourceSkillID = 0, StartRound = 0, fightTimes = 0, EndRound = 0;
	Exchanged<float> ShieldNum;

	SAVED(SourceSkillID, StartRound, fightTimes, EndRound, ShieldNum)
};

/// A unit's hit points after one action; below 0 when the last blow was more than enough.
struct UnitHpData {
	int RoundNum = 0, fightTimes = 0, HpNum = 0, MaxHpNum = 0;

	SAVED(RoundNum, fightTimes, HpNum, MaxHpNum)
};

/// A skill that a halo grants for one round.
struct HaloSkillData {
	int SkillID = 0, SourceSkillID = 0;
	bool IsDetonate = false, IsUse = false;

	SAVED(SkillID, SourceSkillID, IsUse, IsDetonate)
};

/// Those whom a unit attacks until they are all dead.
struct PursuitTarget {
	std::vector<int> Targets; ///< unit codes
	int EndRound = 0;         ///< in which they were chosen
};

/// What the buffs of the day give a unit.
struct DailyBuffFightData {
	int DailyDay = 0;
	OrderedMap<std::string, std::string> AttribNoDailyBuffDic; ///< its attributes without them
	std::vector<int> DailyBuffProvideSkillSets;                ///< whose skills it has besides its own
	std::vector<int> buffIDList;

	SAVED(DailyDay, (AttribNoDailyBuffDic, UnlessEmpty), (DailyBuffProvideSkillSets, UnlessEmpty),
	      (buffIDList, UnlessEmpty))
	SAVED_FORM(MembersRead, DailyDay, AttribNoDailyBuffDic, DailyBuffProvideSkillSets)
	void LoadFightData(const Json &json) { MembersRead().Read(this, json); }
};
