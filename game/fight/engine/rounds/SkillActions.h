#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/skills/Skill.h"

/// A unit uses skills, and a record tells what they did. Where nothing was used, it is null. Part of
/// NewFightTypeModule.
class SkillActions {
public:
	using Record = std::shared_ptr<FightRecord>;

	/// The skills at the start of a round, the fastest unit first. Their records are counted as actions already.
	static Records<FightRecord> UnitSkillTrigger();

	/// All that it uses on an occasion, each on its own targets.
	static Record FightSkillProcess(FightUnit &caster, Occasion occasion);
	/// Those of an occasion that are locked to the targets of its attack.
	static Record FightSkillProcess(FightUnit &caster, const FightUnits &targets, float BaseDamage, Occasion occasion);
	/// One skill without a roll. With IsDetectionUseSkill the caster must be able to use skills.
	static Record FightSkillProcess(const Skill &skill, FightUnit &caster, FightUnit &target, float BaseDamage,
	                                bool IsDetectionUseSkill);
	/// The same on several; the dead may use what answers their death.
	static Record FightSkillProcess(const Skill &skill, FightUnit &caster, const FightUnits &targets, float BaseDamage,
	                                int TriggerTime, bool IsDetectionUseSkill);
	/// After an attack: one of the skills that a wild card lists, by chance.
	static Record UniversalCard(FightUnit &caster, FightUnit &target, float BaseDamage);

	/// A unit that was stopped in this round before its turn needs no further round to feel it.
	static void ChangePassiveEffectsEnd(FightUnit &unit);
};
