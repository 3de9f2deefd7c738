/*
 * Works out what a passive skill's numbers amount to for a given blow, speed or hit points. Most
 * effects come down to two helpers: one mixes speed and blow, the other takes a part of a whole.
 * Both fall back on a plain number when the skill is not a percentage. Nothing is applied to a
 * unit here; the callers get figures only.
 */
#include "game/fight/encounters/rules/SkillEffect.h"

#include "game/fight/encounters/rules/Chance.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/units/Attributes.h"
#include "game/units/PetData.h"

static float BySpeedAndBlow(int skillID, int unit, MonsterInfo &monster, float blow) {
	PassiveSkill skill(skillID);
	if (!skill.IsPercent()) return skill.Para(0);
	float speed = FightRule::GetUnitAttrib(unit, monster, Attributes::AttackSpeed);
	// With 30 and 50 as the skill's first two numbers, a blow of 40 at speed 20 gives (20 * 50 +
	// 30 * 40) / 100 = 22.
	return (speed * skill.Para(1) + skill.Para(0) * blow) / 100;
}

/// One of the skill's numbers, or that many hundredths of the whole.
static float PartOf(const PassiveSkill &skill, int index, int whole, float hundred = 100) {
	return skill.IsPercent() ? skill.Para(index) * float(whole) / hundred : skill.Para(index);
}

bool SkillEffect::SkillIsPercent(int SkillID) { return PassiveSkill(SkillID).IsPercent(); }

bool SkillEffect::SkillEffect_100(int SkillID) { return WinsRoll(PassiveSkill(SkillID).Chance()); }
float SkillEffect::SkillEffect_100_Damage(int SkillID) { return PassiveSkill(SkillID).Para(0); }

float SkillEffect::SkillEffect_101(MonsterInfo &mInfo, int FightUnit, int SkillID, int BaseDamge) {
	return BySpeedAndBlow(SkillID, FightUnit, mInfo, float(BaseDamge));
}
float SkillEffect::SkillEffect_103(MonsterInfo &mInfo, int FightUnit, int SkillID, int BaseDamge) {
	return SkillEffect_101(mInfo, FightUnit, SkillID, BaseDamge);
}
float SkillEffect::SkillEffect_104(MonsterInfo &mInfo, int SkillID, int BaseDamage) {
	return SkillEffect_101(mInfo, EventUnit::Monster, SkillID, BaseDamage);
}
float SkillEffect::SkillEffect_109(MonsterInfo &mInfo, int SkillID, int BaseDamage) {
	return SkillEffect_104(mInfo, SkillID, BaseDamage);
}

float SkillEffect::SkillEffect_105(MonsterInfo &mInfo, int DefendUnit, int SkillID) {
	if (DefendUnit != EventUnit::Hero) return 0;
	// The speed is that of the monster, which strikes, although the unit asked about is the one
	// that is hit.
	return BySpeedAndBlow(SkillID, EventUnit::Monster, mInfo, FightRule::MonsterVsHeroDamge(mInfo));
}

float SkillEffect::SkillEffect_107(MonsterInfo &mInfo, int FightUnit, int SkillID) {
	if (FightUnit != EventUnit::Hero) return 0;
	return BySpeedAndBlow(SkillID, FightUnit, mInfo, FightRule::HeroVsMonsterDamge(mInfo));
}

float SkillEffect::SkillEffect_108(MonsterInfo &mInfo, int FightUnit, int SkillID) {
	if (FightUnit != EventUnit::Pet) return 0;
	return BySpeedAndBlow(SkillID, FightUnit, mInfo, FightRule::PetVsMonsterDamge(mInfo, *PetData::GetFightPet()));
}

float SkillEffect::SkillEffect_106(int MaxHp, int DefendUnit, int SkillID, float CritNum) {
	PassiveSkill skill(SkillID);
	// Until the skill is bought, its percentage counts in ten-thousandths: 500 of 2000 hit points
	// is 100. Once bought, it counts in hundredths, where 5 gives the same 100. The critical
	// factor multiplies a plain number too.
	return DefendUnit == EventUnit::Pet ? PartOf(skill, 0, MaxHp, skill.IsBought() ? 100 : 10000) * CritNum : 0;
}

float SkillEffect::SkillEffect_110(int UnitMaxHp, int SkillID) {
	PassiveSkill skill(SkillID);
	// Uses the second and third numbers: 20 percent of 300 hit points is 60, and a third number of
	// 2 makes it 120.
	return PartOf(skill, 1, UnitMaxHp) * skill.Para(2);
}

float SkillEffect::SkillEffect_112(int UnitMaxHp, int SkillID) { return PartOf(PassiveSkill(SkillID), 0, UnitMaxHp); }
// A whole of 1 turns 25 percent into 0.25, while a plain number comes back as it is. Ask
// SkillIsPercent to know which of the two it is.
float SkillEffect::SkillEffect_113(int SkillID) { return PartOf(PassiveSkill(SkillID), 0, 1); }
