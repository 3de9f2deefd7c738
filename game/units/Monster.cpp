/*
 * Creates monsters and works out their attributes. GetMonsterAttrib builds on
 * GetMonsterBaseAttrib, which reads the table row and the level, then applies the world or
 * invasion factors, the surroundings, the attribute's bounds and the monster's own factors, in
 * that order. Creation, the attack and defence sums and the shields of invaders all go through
 * these two. The monster is passed as changeable because reading an attribute can lower its level.
 */
#include "game/units/Monster.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"
#include "tables/monster_grow_level_def.h"
#include "tables/monster_riddle_def.h"

#include <algorithm>
#include <cmath>

using namespace Attributes;

std::shared_ptr<MonsterInfo> Monster::CreateMonster(int MonsterID, int ModleIndex, int Lv, bool IsBoss,
                                                    bool IsGetTabAttrib, float MaxHpPara) {
	auto monster = std::make_shared<MonsterInfo>();
	monster->Lv = Lv;
	monster->ID = MonsterID;
	monster->IsBoss = IsBoss;
	monster->ModleIndex = ModleIndex;
	float hp = IsGetTabAttrib ? GetMonsterBaseAttrib(*monster, Hp) : GetMonsterAttrib(*monster, Hp);
	// Cut to a whole number before and after the factor: 100.9 with a MaxHpPara of 1.5 gives 150,
	// not 151.
	monster->Hp = monster->MaxHp = Truncate(float(Truncate(hp)) * MaxHpPara);
	return monster;
}

/// What each level adds to an attribute, as a share of it.
static float GrowthOf(const CSV::monster_grow_level_def &row, int id) {
	if (IsAttack(id)) return row.strengthen_value_para1();
	if (IsDefence(id)) return row.strengthen_value_para2();
	switch (id) {
	case Hp:
		return row.strengthen_value_para3();
	case AttackSpeed:
		return row.strengthen_value_para4();
	case 15:
		return row.accuracy();
	case 16:
		return row.shield();
	case 17:
		return row.double_hit_rand();
	case 18:
		return row.double_hit_power();
	case 19:
		return row.block_rand();
	case 20:
		return row.strike_back_rand();
	case 21:
		return row.strike_back_power();
	case 22:
		return row.defeat_rand();
	case 23:
		return row.crit_rand();
	case 24:
		return row.crit_power();
	case 25:
		return row.toughness_rand();
	default:
		return 0;
	}
}

float Monster::GetMonsterBaseAttrib(MonsterInfo &Mon, int AttribID) {
	if (Mon.IsBoss) return GetBossBaseAttrib(Mon.ID, AttribID);
	auto *kind = CSV::monster_def::Get(Mon.ID);
	auto *attributes = kind ? CSV::monster_attribute::Get(kind->monster_attribute()) : nullptr;
	if (!attributes) return 0;
	float value = Column(*attributes, AttribID);
	auto *growth =
	    kind->monster_grow_level() > 0 ? CSV::monster_grow_level_def::Find(kind->monster_grow_level()) : nullptr;
	// Level 1 is the table value itself, and growth starts at level 2.
	if (!growth || Mon.Lv < 2) return value;
	Mon.Lv = std::min(Mon.Lv, growth->grade_max());
	// Growth is linear and a negative share counts as 0: 200 at level 10 with 0.1 gives 200 * (1 +
	// 0.1 * 9) = 380.
	return value * (1 + std::max(GrowthOf(*growth, AttribID), 0.0f) * float(Mon.Lv - 1));
}

float Monster::GetBossBaseAttrib(int MonsterID, int AttribID) {
	auto *boss = CSV::monster_riddle_def::Get(MonsterID);
	return boss ? Column(*boss, AttribID) : 0;
}

float Monster::GetMonsterAttrib(MonsterInfo &Mon, int AttribID) {
	float value = GetMonsterBaseAttrib(Mon, AttribID);
	if (!Mon.isInvader) {
		const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
		if (AttribID == Hp)
			value *= world.MonsterHpAddOn;
		else if (IsAttack(AttribID))
			value *= world.MonsterAttAddOn;
		else if (IsDefence(AttribID))
			value *= world.MonsterDefendAddOn;
	}
	if (Mon.isInvader && HomePanel::Me) // whom else the hero fights there is as strong as anywhere
		if (float factor = HomeMonsterAddAttribPara(Mon, AttribID); factor > 0) value *= factor;
	if (AttribID < HomeAttack) value *= 1 + EnvironmentEffectPara(Mon);
	// Bounded before the monster's own factors, which may therefore carry it past the limit: 100
	// with AttribPara 1.5 and AttribAttPara 2 gives an attack of 300.
	value = Bounded(AttribID, value);
	if (AttribID == MoveSpeed || AttribID >= HomeAttack) return value;
	value *= ToFloat(Mon.AttribPara);
	return IsAttack(AttribID) ? value * ToFloat(Mon.AttribAttPara) : value;
}

float Monster::EnvironmentEffectPara(const MonsterInfo &Mon) {
	// A boss has its row in another table, so the surroundings leave it unchanged.
	auto *kind = Mon.IsBoss ? nullptr : CSV::monster_def::Find(Mon.ID);
	if (!kind) return 0;
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	const float seasons[] = {kind->para_spring(), kind->para_summer(), kind->para_autumn(), kind->para_winter()};
	const float weathers[] = {kind->para_sunshine(), kind->para_rain(), kind->para_cloud(),
	                          kind->para_fog(),      kind->para_snow(), kind->para_rainstorm()};
	// Weather 55 is index 0, so 57 picks the cloud share.
	int season = SeasonIndex(), weather = world.WeatherID - 55;
	// A season or weather out of range takes the last entry. The three shares are added: 0.1, -0.2
	// and 0.05 give -0.05, so GetMonsterAttrib multiplies by 0.95.
	return seasons[season >= 0 && season < 4 ? season : 3] + weathers[weather >= 0 && weather < 6 ? weather : 5] +
	       (world.TimeInterval == 1 ? kind->para_day() : kind->para_night());
}

float Monster::HomeMonsterAddAttribPara(const MonsterInfo &Mon, int AttribID) {
	// The position in animal_attack_para; -1 marks an attribute that invasions do not change.
	int factor = AttribID == Hp ? 0 : IsAttack(AttribID) ? 1 : IsDefence(AttribID) ? 2 : AttribID == MoveSpeed ? 3 : -1;
	auto *level = factor < 0 ? nullptr : CSV::animal_attack_level::Find(PlayerData::Me->homeInvasion->Lv);
	return level && factor < level->animal_attack_para().size() ? level->animal_attack_para()[factor] : 0;
}

/// The whole sum of some attributes.
static float Sum(MonsterInfo &monster, int first, int last) {
	float sum = 0;
	for (int id = first; id <= last; id++) sum += Monster::GetMonsterAttrib(monster, id);
	// Truncated once, after adding: 10.6 and 10.6 give 21, not 20.
	return std::trunc(sum);
}
float Monster::GetMonsterAtt(MonsterInfo &p) { return Sum(p, FirstAttack, LastAttack); }
float Monster::GetMonsterDefend(MonsterInfo &p) { return Sum(p, FirstDefence, LastDefence); }

void Monster::AddTalent(MonsterInfo &minfo) {
	// Set before the shield is measured, because GetMonsterAttrib leaves the world's add-ons out
	// for an invader.
	minfo.isInvader = true;
	constexpr int Shield = 104;
	auto *invader = CSV::animal_attack_monster_else::Get(minfo.ID);
	if (!invader) return;
	for (int id : invader->talent_id()) {
		minfo.monsterTalentInfos.push_back({.TalentID = id});
		auto *talent = CSV::animal_attack_monster_talent::Find(id);
		if (!talent || talent->effect_id() != Shield) continue;
		minfo.ShieldBreak = false;
		// The first parameter is a share of the hit points, so 500 and 0.5 give a shield of 250. A
		// later shield talent replaces an earlier one.
		minfo.Shield = minfo.MaxShield = Truncate(GetMonsterAttrib(minfo, Hp) * talent->effect_para()[0]);
	}
}

// Nothing is bounded here: 5 with -8 leaves -3, and a gain may pass MaxHp.
void Monster::ChangeMonsterHp(MonsterInfo &minfo, int Num) { minfo.Hp += Num; }

int Monster::GetStrengthenMonsterID(int id) {
	const int *stronger = FileSaveData::Me->GProperty.functionAccess.BossStrengthDic.Find(AsText(id));
	return stronger ? *stronger : id;
}
