#pragma once

#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/modes/arcane_weapons/TotemFightData.h"

struct MonsterInfo;
struct Pet;

/// The units of one side by column. Every rule walks the columns in the order in which they were first filled.
using FightSide = OrderedMap<int, Records<NewFightTypeUnitInfo>>;
/// The grid of one side, [line][column], with column 0 in front. A cell holds 0, or the cell code of the unit that
/// stands there (see NewFightUnitCode), negative once it is dead.
using FightMatrix = std::array<std::array<int, 5>, 4>;

template<class Do> void ForUnits(const FightSide &side, Do &&act) {
	for (const auto &[column, units] : side)
		for (const auto &unit : units) act(*unit);
}

/// A formation fight: its two sides, and what belongs to a whole side. "Hero" is the player's, "Monster" the enemy's.
struct NewFightData {
	bool IsUseServerData = false; ///< the player's side is a snapshot: its attributes are those of AttribDic
	float AnimationSpeedPara = 1;
	int NowRoundNum = 0;            ///< the round that the screen shows
	int NumberOfActions = 0;        ///< recorded so far in the simulated round
	bool IsAddAttribLvPara = false; ///< the monsters grow stronger with each defeat

	NewFightTypeUnitInfo HeroUnitInfo; ///< where the hero is to stand; without him its UnitID is 0
	Records<Pet> UnitList;             ///< the player's pets
	int MonsterGatherID = 0;           ///< row of group_monster_gather
	int GroupMonsterGrowID = 0;        ///< row of group_monster_grow, or 0
	int BossGrade = 0;                 ///< how often that boss had been challenged when the fight began; 0 before it
	Records<MonsterInfo> MonsterUnitList;

	FightSide HeroSquareDic, MonsterSquareDic;
	FightMatrix HeroSquareMatrix{}, MonsterSquareMatrix{};
	Records<NewFightBuffInfo> HeroBuffInfos, MonsterBuffInfos;
	int PlayerBeCritTimes = 0, MonsterBeCritTimes = 0; ///< critical hits taken
	std::vector<int> EnemyMonthCardSkill;
	std::vector<int> PlayerDailyBuffIDs, EnemyDailyBuffIDs;
	Entry::TotemFightData PlayerTotemFightData, EnemyTotemFightData;

	FightSide &Side(bool players) { return players ? HeroSquareDic : MonsterSquareDic; }
	const FightSide &Side(bool players) const { return players ? HeroSquareDic : MonsterSquareDic; }
	FightMatrix &Matrix(bool players) { return players ? HeroSquareMatrix : MonsterSquareMatrix; }
	const FightMatrix &Matrix(bool players) const { return players ? HeroSquareMatrix : MonsterSquareMatrix; }
	Records<NewFightBuffInfo> &SideBuffs(bool players) { return players ? HeroBuffInfos : MonsterBuffInfos; }
	Entry::TotemFightData &Totems(bool players) { return players ? PlayerTotemFightData : EnemyTotemFightData; }
	int &BeCritTimes(bool players) { return players ? PlayerBeCritTimes : MonsterBeCritTimes; }

	/// The player's units first.
	template<class Do> void ForAllUnits(Do &&act) const {
		ForUnits(HeroSquareDic, act);
		ForUnits(MonsterSquareDic, act);
	}
	/// The unit at a place in the list of a column; null when there is none.
	FightUnit *UnitAt(bool players, int column, int index) const {
		const auto *units = Side(players).Find(column);
		return units && size_t(index) < units->size() ? (*units)[index].get() : nullptr;
	}

	/// The line-up form.
	SAVED(HeroSquareDic)
	/// The exchange form, with the player's present buffs of the day.
	void SaveFightData(JsonWriter &to);
	/// Reads that form into the same line-ups as the writer had. Throws a SaveError, half done, where it does not fit.
	void Load(const Json &json);

private:
	SAVED_FORM(SideMembers, (HeroBuffInfos, UnlessEmpty), (MonsterBuffInfos, UnlessEmpty),
	           (PlayerDailyBuffIDs, UnlessEmpty), (EnemyDailyBuffIDs, UnlessEmpty))
};
