#pragma once

#include "game/units/MonsterHerds.h"

struct MonsterInfo;

/// The rules of monsters: what one is able to do, and how their herds live.
class Monster : public MonsterHerds {
public:
	/// A new one with full hit points: those of its table row, or with everything that changes them now.
	static std::shared_ptr<MonsterInfo> CreateMonster(int MonsterID, int ModleIndex, int Lv, bool IsBoss,
	                                                  bool IsGetTabAttrib, float MaxHpPara = 1);

	/// An attribute in the present season, weather, time of day and mode. A level beyond the highest is lowered.
	static float GetMonsterAttrib(MonsterInfo &Mon, int AttribID);
	static float GetMonsterBaseAttrib(MonsterInfo &Mon, int AttribID); ///< by table and level alone
	static float GetBossBaseAttrib(int MonsterID, int AttribID);
	static float EnvironmentEffectPara(const MonsterInfo &Mon);
	static float HomeMonsterAddAttribPara(const MonsterInfo &Mon, int AttribID); ///< 0 where nothing changes
	/// Whole sums of all attacks and all defences.
	static float GetMonsterAtt(MonsterInfo &p);
	static float GetMonsterDefend(MonsterInfo &p);

	/// Gives an invader of the home its talents.
	static void AddTalent(MonsterInfo &minfo);
	static void ChangeMonsterHp(MonsterInfo &minfo, int Num);
	/// The stronger boss that stands in for one, if the player has asked for it.
	static int GetStrengthenMonsterID(int id);
};
