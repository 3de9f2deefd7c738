/*
 * Changes the damage of a hit by asking buffs, passive effects and skills one after another and
 * taking the number each gives back. Consult does this for the sources on one unit, and ForAllies
 * goes through those who may share the target's damage. As a rule the result of one source is the
 * input of the next, so their order matters. AddRealDamage and Vampire differ and give each source
 * the same damage.
 */
#include "game/fight/engine/attacks/DamageModifiers.h"

#include "game/fight/engine/attacks/LifeAndDeath.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/SkillTargets.h"
#include "game/fight/engine/skills/Sources.h"

#include <algorithm>

using namespace Effects;

/// Gives `take` what each buff and then each passive effect of the unit makes of `base`, which it may change.
template<class Take> static void Consult(FightUnit &unit, EffectList effects, const float &base, Take &&take) {
	// The base is a reference to the caller's variable and is read anew for each source. As the
	// callback may write that same variable, passing it by value would cut the chain.
	ForBuffs(unit, effects, [&](auto &buff, auto &) { take(SkillDispatch::BuffEffect(buff, WholePart(base))); });
	ForPassives(unit, effects, [&](auto &, const Skill &skill) {
		take(SkillDispatch::SkillEffect(skill, unit, unit, WholePart(base)));
		ThisFight::NoteHint(unit, skill.Name());
	});
}

float DamageModifiers::DamageStrengthen(FightUnit &attacker, float BaseDamage) {
	float damage = WholePart(BaseDamage);
	// A source returns an addition: 100 with 20 more makes 120, and the next source starts from
	// 120.
	Consult(attacker, {DefenceToDamage}, damage, [&](float more) { damage = WholePart(damage + more); });
	return damage;
}

float DamageModifiers::AddRealDamage(FightUnit &attacker, float BaseDamage, int effect) {
	float damage = 0;
	Consult(attacker, {effect}, BaseDamage, [&](float last) { damage = last; });
	// These run last, so an always-on skill replaces what buffs and passive effects gave. With no
	// source the result is 0.
	ForAlwaysOn(attacker, effect, [&](const Skill &skill, float factor) {
		damage = SkillDispatch::SkillEffect(skill, attacker, attacker, WholePart(BaseDamage), factor);
	});
	return WholePart(damage);
}

float DamageModifiers::DamageWeaken(FightUnit &target, float BaseDamage) {
	float damage = WholePart(BaseDamage);
	// Here a source returns what is left, so it replaces the damage instead of adding to it.
	Consult(target, {Soften, Expose}, damage, [&](float left) { damage = WholePart(left); });
	return damage;
}

/// In each column those before its first dead unit.
template<class Do> static void ForAllies(FightUnit &unit, Do &&act) {
	for (const auto &[column, allies] : ThisFight::Data().Side(unit.IsPlayers())) {
		for (const auto &ally : allies) {
			// Ends this column alone, and the next is still gone through.
			if (ally->IsDead()) break;
			if (ally.get() != &unit) act(*ally);
		}
	}
}

float DamageModifiers::ProtectionUnitBuff(FightUnit &target, float BaseDamage, FightRecord &record) {
	float damage = WholePart(BaseDamage);
	ForAllies(target, [&](FightUnit &ally) {
		ForBuffs(ally, {Guard},
		         [&](auto &buff, auto &) { damage = WholePart(SkillDispatch::BuffEffect(buff, damage)); });
		// ForAllies passes over the dead, so an ally dead at this point fell while guarding. It
		// gets its chance to revive before the next ally is asked.
		if (ally.IsDead()) LifeAndDeath::ReLiveBySelf(ally, record);
	});
	return damage;
}

static bool CallsOn(const TargetGroup &group, const FightUnit &ally, const FightUnit &target) {
	if (SkillTargets::DrawCamp(group.camp) != TargetGroup::OwnSide) return false;
	if (group.position == TargetGroup::SameColumn) return ally.ColumnNum == target.ColumnNum;
	// Any other position accepts every ally.
	if (group.position != TargetGroup::FromFront) return true;
	int front = FightGrid::GetFirstColumn(ThisFight::Data().Matrix(target.IsPlayers()), target.UnitType, true);
	// Group columns count from 1: with the front at 2, column 1 means column 2. The target's place
	// is compared, not the ally's.
	return front + group.column - 1 == target.ColumnNum;
}

float DamageModifiers::ProtectionUnit(FightUnit &target, float BaseDamage, FightRecord &record) {
	float damage = WholePart(BaseDamage);
	// These are the target's skills, fetched once for all allies.
	UnitSkillList skills = UnitSkills::GetUnitSkillIds(target, Occasions::RoundStart);
	ForAllies(target, [&](FightUnit &ally) {
		if (ally.SkillSetID < 1) return;
		for (auto [skill, factor] : skills) {
			// The trigger is asked again for every ally, so a skill can call one and not another.
			if (skill->effect != Effects::Sheltered || !UnitSkills::SkillTrigger(*skill, ThisFight::Round())) continue;
			if (std::ranges::none_of(skill->groups, [&](auto &group) { return CallsOn(group, ally, target); }))
				continue;
			record.skillEffectsRecords[skill->effect].push_back({.AttUnitCode = ThisFight::Code(ally),
			                                                     .DefendUnitCode = ThisFight::Code(target),
			                                                     .SkillID = skill->id});
			// The reduced damage goes on to the next skill and ally.
			damage = WholePart(SkillEffects::EffectType_10400(*skill, ally, damage));
		}
	});
	return damage;
}

void DamageModifiers::Vampire(FightUnit &attacker, FightUnit &target, float BaseDamage) {
	float damage = WholePart(BaseDamage);
	// The returned values are dropped, because the effects themselves act on the units.
	ForBuffs(attacker, {LifeSteal}, [&](auto &buff, auto &) { SkillDispatch::BuffEffect(buff, damage); });
	ForAlwaysOn(attacker, LifeSteal, [&](const Skill &skill, float factor) {
		SkillDispatch::SkillEffect(skill, attacker, target, damage, factor);
	});
}
