#pragma once

#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightRecord.h"

struct PreparedUnit;

/// What a unit is, and so on which side it stands.
namespace UnitTypes {
inline constexpr int Hero = 1, Pet = 2, Monster = 3, OpponentHero = 4, OpponentPet = 5, OwnPetAsEnemy = 12;
constexpr bool IsPlayers(int type) { return type <= Pet; }
constexpr bool IsHero(int type) { return type == Hero || type == OpponentHero; }
constexpr bool IsPet(int type) { return type == Pet || type == OpponentPet || type == OwnPetAsEnemy; }
} // namespace UnitTypes

enum class NewFightUnitAttState { None, Att, Defend };

/// One unit of a formation fight. The simulation counts its Damage; Hp stands still meanwhile and belongs to the
/// screen.
struct NewFightTypeUnitInfo {
	int UnitType = 0;  ///< one of UnitTypes
	int UnitID = 0;    ///< row of role_def, pet_def or monster_def
	int UnitIndex = 0; ///< place of its record in the fight's UnitList or MonsterUnitList
	int resTabID = 0;  ///< a monster's row of group_monster_def
	int UnitLv = 0, UnitRace = 0;
	int AwakeLv = 0;            ///< 1 to 6, the colour of its box
	int SkinID = 0, RingID = 0; ///< looks of another player's hero
	int SkillSetID = 0;
	std::vector<int> DisabledSkillIDs;
	NewFightType fightType = NewFightType::其他;
	int CodeID = 0;

	int ColumnNum = 0, StartPoint = 0, Size = 1; ///< column from the front, top line, lines filled
	int ViewRange = 0;                           ///< of a monster

	int MaxHp = 0, Hp = 0;
	float Damage = 0;        ///< taken and not healed
	float TotalDamage = 0;   ///< taken since it last answered to that
	int SevereWoundHeal = 0; ///< healing that a severe wound holds back
	int DeadRound = 0;       ///< the round before the one in which halos first found it dead
	std::vector<UnitHpData> UnitHpDatas;

	OrderedMap<std::string, std::string> AttribDic; ///< attributes of a unit that has no record
	/// A monster's factors on hit points, attack, defence and speed: those of its column, and all together.
	std::vector<float> AttribPara, NewFightAttPara;
	OrderedMap<int, float> FightStartAttribDic, TotemReduceAttribDic;
	float NextAttPara = 1; ///< factor on its next hit
	DailyBuffFightData dailyBuffFightData;
	int DragonsState = 0;
	float DragonsAddHpLimit = 0, DragonsDeleteBaseHpLimit = 0;

	NewFightUnitAttState AttState = NewFightUnitAttState::None;
	bool IsCanAtt = true, IsCanUseSkill = true, IsCanLook = true, IsGidiness = false;

	Records<NewFightBuffInfo> BuffList;
	OrderedMap<int, int> UseBuffDic, UseTalisman; ///< what skills and talismans came to since the last record
	std::vector<int> UseSkillIDList;              ///< revivals that are spent
	std::vector<PassiveEffectsData> passiveEffectsDatas;
	std::vector<PassiveTriggerRecord> passiveTriggerRecords;
	std::vector<HaloSkillData> HaloSkills;                    ///< of this round
	OrderedMap<int, std::vector<HaloSkillData>> HaloSkillDic; ///< by round
	/// By round and action count: lines that tell what has worked on it.
	OrderedMap<int, OrderedMap<int, std::vector<std::string>>> HaloSkillTriggerHintDic;
	EndangeredData endangeredData;
	std::vector<ShieldData> ShieldDatas;
	OrderedMap<int, OrderedMap<int, Exchanged<float>>> ShieldNumDic; ///< all its shields, by round and action count
	int CritTimesTrigger = 0;                                        ///< critical hits on its side that it has answered
	PursuitTarget pursuitTarget;
	std::vector<int> healerList; ///< thresholds of the healing talisman that are spent
	std::vector<std::string> talismanTrigger;
	FightStatistic fightStatistic;
	/// What a simulation has read at its set-up; nothing else looks at it.
	std::shared_ptr<const PreparedUnit> prepared;

	// What the fight screen asks the unit's picture to show.
	int UnitState = 0; ///< 0 idle, 1 attacks, 2 is hit, 3 dodges
	bool IsRecoveryPhase = false, IsNeedShowBuffHint = false, IsNeedUpdateBuff = false, IsNeedShowTalismanHint = false;
	bool IsNormalAtt = false;
	int ReLiveHp = 0, RoundDamage = 0, RoundHp = 0;
	std::string DamageString;
	std::vector<std::string> SpacialDamagHintList, HintList;
	std::vector<UnitFightRecord> SkillHintList;

	bool IsPlayers() const { return UnitTypes::IsPlayers(UnitType); }
	/// Nobody lives on a part of a hit point: he would be drawn as fallen.
	bool IsDead() const { return HpLeft() < 1; }
	float HpLeft() const { return float(MaxHp) - Damage; }
	/// Fallen, but held for a while: it stands on the grid and does nothing.
	bool IsAtTheBrink() const { return endangeredData.IsActivate && endangeredData.ReliveRoundNum < 1; }

	/// The line-up form.
	SAVED(UnitType, UnitID, UnitIndex, MaxHp, Hp, ColumnNum, StartPoint, Size, AwakeLv, SkillSetID, UnitRace)
	/// The exchange form: what a replay needs beyond the line-up.
	SAVED_FORM(ExchangedMembers, ColumnNum, StartPoint, endangeredData, (passiveEffectsDatas, UnlessEmpty),
	           (passiveTriggerRecords, UnlessEmpty), (ShieldDatas, UnlessEmpty), (UnitHpDatas, UnlessEmpty),
	           (ShieldNumDic, UnlessEmpty), dailyBuffFightData, (HaloSkillDic, UnlessEmpty),
	           (HaloSkillTriggerHintDic, UnlessEmpty), DeadRound)
	void SaveFightData(JsonWriter &to) const;
	/// Throws a SaveError where a value does not fit.
	void LoadFightData(const Json &json);
};

using FightUnit = NewFightTypeUnitInfo;
/// Units that a rule has picked. They belong to their side.
using FightUnits = std::vector<FightUnit *>;
