/*
 * Answers questions about control and hiding from a unit's passives and buffs. Most go through
 * HoldingBuff, which may roll, so two calls can differ; a caller that needs one answer for a whole
 * step should keep it.
 */
#include "game/fight/engine/rounds/UnitControl.h"

#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/Sources.h"

using namespace Effects;

/// The first buff of these effects that takes hold now.
static std::shared_ptr<NewFightBuffInfo> HoldingBuff(const FightUnit &unit, EffectList effects) {
	return FindBuff(unit, effects, [](const NewFightBuffInfo &buff, const Skill &skill) {
		// A buff has no hold once its source or its bearer can't be found by code.
		FightUnit *source = ThisFight::Unit(buff.AttCode), *target = ThisFight::Unit(buff.DefendCode);
		return source && target && SkillEffects::EffectType_2_3({skill, *source, *target});
	});
}

static bool Answer(bool &flag, bool answer) {
	if (ThisFight::IsSimulated()) flag = answer;
	return answer;
}

bool UnitControl::IsCanAtt(FightUnit &unit) {
	// The buffs come last: a unit that is dead, at the brink or stopped by a passive effect is
	// refused before any dice are used for them.
	return Answer(unit.IsCanAtt, !unit.IsDead() && !unit.IsAtTheBrink() && !FirstPassive(unit, {Sink, Freeze}) &&
	                                 !HoldingBuff(unit, {Disarm, Stun}));
}

bool UnitControl::IsCanUseSkill(FightUnit &unit) {
	return Answer(unit.IsCanUseSkill, !unit.IsDead() && !unit.IsAtTheBrink() &&
	                                      !FirstPassive(unit, {Sink, Collapse, Freeze}) &&
	                                      !HoldingBuff(unit, {Silence, Stun}));
}

const Skill *UnitControl::TargetTransfer(FightUnit &unit, Deed deed) {
	auto buff = HoldingBuff(unit, {deed == Deed::Attack ? ConfuseAttack : ConfuseSkills});
	return buff ? Skill::Find(buff->ID) : nullptr;
}

bool UnitControl::Hide(FightUnit &unit) { return Hide(unit, ThisFight::Round()); }

bool UnitControl::Hide(FightUnit &unit, int RoundNum) {
	// The round matters to passive skills only; a hiding buff counts for as long as it is in the
	// list.
	return UnitSkills::IsHavePassiveSkills(unit, Effects::Hide, false, RoundNum) || FirstBuff(unit, Effects::Hide);
}

bool UnitControl::IsIgnoreHide(FightUnit &attacker, FightUnit &target) {
	return !SkillDispatch::TargetIsCanAtt(target, attacker, Effects::Hide);
}

bool UnitControl::TargetIsCanBeFind(FightUnit &attacker, FightUnit &target) {
	return !Hide(target) || IsIgnoreHide(attacker, target);
}

float UnitControl::GetViewAdd(FightUnit &unit) {
	float sum = 0;
	// Both effects go into one sum, which is 0 without such buffs.
	ForBuffs(unit, {FarSight, Blind}, [&](auto &buff, auto &) { sum += SkillDispatch::BuffEffect(buff, 0); });
	return sum;
}
