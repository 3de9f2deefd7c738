/*
 * Decides whether a unit without hit points stands up again, is held at the brink or stays dead.
 * GetHpChange drives this at the end of a round: effects over time first, a revival at once if
 * they kill, then the brink. Normal attacks also call ReLiveBySelf after a blow. Revival has to
 * come before Endangered, which holds only units that are still dead. The state lies in the unit:
 * Damage against MaxHp, the list of spent skills, and endangeredData.
 */
#include "game/fight/engine/attacks/LifeAndDeath.h"

#include "game/app/Util.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/Sources.h"

#include <algorithm>

using namespace Effects;

/// Calls `act(skill)` for the unspent skills of an effect that a fallen unit uses on itself now. Whether it may use
/// skills is what it was last told while it lived.
template<class Do> static void ForLastResorts(FightUnit &unit, int effect, Do &&act) {
	if (!unit.IsCanUseSkill) return;
	for (auto [skill, factor] : UnitSkills::OwnSkills(unit)) {
		if (skill->effect != effect || !skill->TargetsItself()) continue;
		if (UnitSkills::IsDisabled(unit, *skill) || Util::ArrayContain(unit.UseSkillIDList, skill->id)) continue;
		if (UnitSkills::SkillTrigger(*skill, ThisFight::Round())) act(*skill);
	}
}

void LifeAndDeath::ReLiveBySelf(FightUnit &unit, FightRecord &record) {
	ForLastResorts(unit, Revive, [&](const Skill &skill) {
		int hp = Truncate(SkillEffects::Resurrect({skill, unit, unit})), code = ThisFight::Code(unit);
		record.ReLiveSelfDic.Add(code, hp);
		record.EndBuff[code] = unit.BuffList;
		// ForLastResorts skips ids on this list, so a revival works once while its id stays there.
		// The loop does not stop at the first success, so one fall can spend several.
		unit.UseSkillIDList.push_back(skill.id);
	});
	if (unit.IsDead()) ThisFight::NoteInjury(unit, Injuries::Death);
}

static void Hold(FightUnit &unit, const Skill &skill, const FightUnit &initiator) {
	// Leaves exactly one hit point: with a highest of 500, Damage becomes 499.
	unit.Damage = float(unit.MaxHp - 1);
	unit.endangeredData = {.SkillID = skill.id,
	                       .InitiatorLv = initiator.UnitLv,
	                       .IsActivate = true,
	                       .StartRoundNum = ThisFight::Round(),
	                       .MaxRoundNum = Truncate(double(ThisFight::Round()) + skill.Whole(0))};
	NewFightUnitCode::InitMatrices(ThisFight::Data());
}

void LifeAndDeath::Endangered(FightUnit &unit) {
	// IsActivate stays set after a hold, so a unit that falls again is not held a second time.
	if (unit.IsDead() && !unit.endangeredData.IsActivate) {
		ForLastResorts(unit, Brink, [&](const Skill &skill) {
			if (skill.overlay == Skill::AtOnce && !skill.IsFollowUp()) Hold(unit, skill, unit);
		});
		// The buff is taken even when a skill has just held the unit, and its times then replace
		// those of the skill. If its source cannot be found, the unit counts as its own initiator.
		if (auto buff = FirstBuff(unit, Brink)) {
			const FightUnit *source = ThisFight::Unit(buff->AttCode);
			Hold(unit, *Skill::Find(buff->ID), source ? *source : unit);
			std::erase(unit.BuffList, buff);
		}
	}
	// Also runs for units held in earlier rounds. One held in round 3 with p0 2 dies when this
	// runs in round 5; with p0 0 it dies at once.
	UpdateEndangeredState(unit);
}

void LifeAndDeath::UpdateEndangeredState(FightUnit &unit) {
	if (!unit.IsAtTheBrink() || ThisFight::Round() < unit.endangeredData.MaxRoundNum) return;
	unit.Damage = float(unit.MaxHp);
	NewFightUnitCode::InitMatrices(ThisFight::Data());
}

/// A damage with p3 begins in that round of its buff.
static bool HasBegun(NewFightBuffInfo &buff, const Skill &skill) {
	// With p3 3, a buff added in round 2 first hurts in round 4. IsUse then stays true, so the
	// delay is not reckoned again.
	float delay = skill.P(3);
	if (!IsHurt(skill.effect) || delay == 0 || buff.IsUse) return true;
	return buff.IsUse = delay - 1 <= float(ThisFight::Round() - buff.AddRound);
}

static void ChangeOverTime(FightUnit &unit, FightRecord &record) {
	// It is the id of the skill, not of its effect, that keeps healing away.
	bool mayHeal = std::ranges::none_of(unit.BuffList, IsHurt, &NewFightBuffInfo::ID);
	const EffectList overTime = {Heal, HealByHp, Hurt, HurtByHp};
	// The search ends with the buff that kills, so later buffs neither hurt nor heal the fallen
	// unit.
	bool fell = nullptr != FindBuff(unit, overTime, [&](NewFightBuffInfo &buff, const Skill &skill) {
		            if ((mayHeal || IsHurt(skill.effect)) && HasBegun(buff, skill)) SkillDispatch::BuffEffect(buff, 0);
		            return unit.IsDead();
	            });
	if (fell) LifeAndDeath::ReLiveBySelf(unit, record);
	ForPassives(unit, overTime, [&](auto &, const Skill &skill) {
		if (mayHeal || IsHurt(skill.effect)) SkillDispatch::SkillEffect(skill, unit, unit, 0);
	});
}

void LifeAndDeath::GetHpChange(const FightSide &SquareDic, FightRecord &record) {
	ForUnits(SquareDic, [&](FightUnit &unit) {
		// Units that fell earlier in the round skip the effects over time but still get their
		// chance at the brink.
		if (!unit.IsDead()) ChangeOverTime(unit, record);
		Endangered(unit);
		unit.Hp = std::min(unit.Hp, unit.MaxHp);
	});
}
