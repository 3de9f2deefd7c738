/*
 * Lets a unit answer with its skills to heavy damage, critical hits, a wound or its own death.
 * Each function checks which skills apply, finds targets and has SkillActions carry them out. The
 * first two stop at the first skill that goes off and return its record uncounted. The other two
 * gather all answers through Keep, which also counts them as actions. TotalDamage and
 * CritTimesTrigger on the unit remember what has been used up.
 */
#include "game/fight/engine/attacks/FightTriggers.h"

#include "game/fight/engine/rounds/SkillActions.h"
#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/skills/SkillTargets.h"
#include "game/fight/engine/skills/Sources.h"

// Chance takes hundredths of a percent, so 25 is passed as 2500.
static bool PercentChance(float percent) { return ThisFight::Chance(percent * 100); }

static std::shared_ptr<FightRecord> Answer(const Skill &skill, FightUnit &unit, const FightUnits &targets,
                                           float BaseDamage = 0, bool mustBeAble = false) {
	return SkillActions::FightSkillProcess(skill, unit, targets, BaseDamage, Occasions::AfterHit.time, mustBeAble);
}

static void Keep(Records<FightRecord> &records, std::shared_ptr<FightRecord> record) {
	// A skill that gave no record is neither stored nor counted.
	if (!record) return;
	records.push_back(std::move(record));
	ThisFight::CountAction();
}

std::shared_ptr<FightRecord> FightTriggers::SinkTrigger(FightUnit &unit) {
	for (const Skill *skill : UnitSkills::IsHavePassiveSkills(unit, Effects::Sink, false)) {
		// With a parameter of 30 and 1000 full hit points, 300 gathered damage is needed.
		if (unit.TotalDamage < skill->P(0) * float(unit.MaxHp) * 0.01f) continue;
		// Reset before the draw, so a failed chance uses up the damage too and it must gather
		// again.
		unit.TotalDamage = 0;
		if (PercentChance(skill->P(1)))
			return Answer(*skill, unit, SkillTargets::GetSkillTarget(unit, *skill), 0, true);
	}
	return nullptr;
}

std::shared_ptr<FightRecord> FightTriggers::ReasonCollapsesTrigger(FightUnit &unit) {
	for (const Skill *skill : UnitSkills::IsHavePassiveSkills(unit, Effects::Collapse, false)) {
		int criticalHits = ThisFight::Data().BeCritTimes(unit.IsPlayers());
		if (criticalHits <= unit.CritTimesTrigger) continue;
		// Noted before the draw, so the same number of critical hits gives one try, whether it
		// succeeds or not.
		unit.CritTimesTrigger = criticalHits;
		if (!PercentChance(skill->P(0))) continue;

		FightUnits enemies =
		    SkillTargets::GetUnitNum(ThisFight::Data().Side(!unit.IsPlayers()), SkillTargets::Choice::AllColumns);
		std::erase_if(enemies, [](FightUnit *enemy) { return UnitControl::Hide(*enemy); });
		if (enemies.empty()) continue;
		// Normally one enemy is hit. If the second chance succeeds, the number is one plus a roll
		// over the enemies, and a lone enemy needs no draw.
		int count = enemies.size() > 1 && PercentChance(skill->P(1)) ? 1 + ThisFight::Roll(int(enemies.size())) : 1;
		FightUnits targets = SkillTargets::Draw(std::move(enemies), count);
		// Beneficial buffs go first, so the skill meets its targets without them.
		for (FightUnit *target : targets)
			std::erase_if(target->BuffList, [](const auto &buff) { return buff->type == Effects::Beneficial; });
		return Answer(*skill, unit, targets);
	}
	return nullptr;
}

Records<FightRecord> FightTriggers::TriggerByDamage(FightUnit &unit, int injury, float BaseDamage) {
	Records<FightRecord> records;
	// This also shuts out granted halo skills.
	if (!UnitSkills::HasSkillSet(unit)) return records;
	// Accepts null because the halo loop passes on the result of Skill::Find untested.
	auto answers = [&](const Skill *skill) {
		return skill && skill->start == Skill::WhenHurt && skill->startPara == injury;
	};
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(unit, std::nullopt))
		if (answers(skill)) Keep(records, Answer(*skill, unit, SkillTargets::GetSkillTarget(unit, *skill), BaseDamage));
	for (const HaloSkillData &granted : unit.HaloSkills)
		if (const Skill *skill = Skill::Find(granted.SkillID); answers(skill))
			Keep(records, SkillActions::FightSkillProcess(*skill, unit, unit, BaseDamage, false));
	return records;
}

Records<FightRecord> FightTriggers::TriggerByDead(FightUnit &unit, float BaseDamage) {
	Records<FightRecord> records;
	for (auto [skill, factor] : UnitSkills::OwnSkills(unit, std::nullopt)) {
		if (skill->start != Skill::AtDeath) continue;
		// Chosen once, so the follow-ups strike the same units as the skill.
		FightUnits targets = SkillTargets::GetSkillTarget(unit, *skill);
		Keep(records, Answer(*skill, unit, targets, BaseDamage));
		for (const Skill *followUp : skill->followUps) Keep(records, Answer(*followUp, unit, targets, BaseDamage));
	}
	return records;
}
