#pragma once

#include "game/units/SkillEffectState.h"

/// A talent of a monster. Times are engine times.
struct MonsterTalentInfo {
	int TalentID = 0, UseTimes = 0;
	bool IsTigger = false;
	float TiggerTime = 0, OutburstsTime = 0, EndTime = 0;

	SAVED(TalentID, UseTimes)
};

/// The talent row that a monster has of each kind (0 for none), and what its talents do to it just now.
struct MonsterTalentState {
	bool IsGetExplosionDamage = false, ForbadeDeadBuff = false;
	int RageID = 0, HidingID = 0, ChargeID = 0, BurnID = 0, ShieldID = 0;
};

/// One monster: met on a map, fought, or invading the home.
struct MonsterInfo {
	int ID = 0; ///< row of monster_def, or of monster_riddle_def for a boss
	int Lv = 1;
	bool IsBoss = false;
	int FoodValue = 0, Hp = 0, MaxHp = 0;
	bool IsDead = false;
	int ModleIndex = 0;                                ///< its team within the herd
	std::string AttribPara = "1", AttribAttPara = "1"; ///< factors on all attributes, and on attacks besides
	std::vector<int> SkillList;
	std::vector<MonsterTalentInfo> monsterTalentInfos;
	MonsterTalentState monsterTalentState;
	SkillEffectState skillState;
	int TabID = 0;
	std::string NewFightTypePosition;

	/// Invasion of the home: whether it belongs to one (known while it is on the map), has appeared and was placed, and
	/// where.
	bool isInvader = false, IsShow = false, IsIncarnate = false;
	int x = 0, y = 0;
	int SplitTimes = 0, SplitTalentID = 0;
	int SplitMother = -1; ///< place in the list of monsters of the one that began to split
	bool IsFindSplitPoint = false;
	double Shield = 0, MaxShield = 0;
	bool ShieldBreak = false;

	bool IsTurtles = false; ///< belongs to the turtle event, as this one of the turtles
	int TurtlesIndex = 0;

	/// Formation fights: factors on attributes, view, skills, level and the row that the unit came from.
	std::vector<float> NewFightAttPara;
	int NewFightView = 0, NewFightSkillSetID = 0, NewFightLv = 0, NewFightResTabID = 0;

	SAVED(Lv, NewFightTypePosition, ID, FoodValue, Hp, MaxHp, ModleIndex, x, y, TabID, IsIncarnate, AttribPara,
	      AttribAttPara, SplitTimes, SplitTalentID, SplitMother, Shield, MaxShield, ShieldBreak, SkillList,
	      monsterTalentInfos, skillState)
};
