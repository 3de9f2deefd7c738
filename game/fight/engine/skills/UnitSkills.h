#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/skills/Skill.h"

#include <optional>
#include <span>

/// A skill that a unit has, and how strong it is there: 1, or the value of the totem that gives it.
struct UnitSkill {
	const Skill *skill;
	float factor;
};

/// Skills of a unit to walk over: those that a simulation has prepared, or some that were read just now.
class UnitSkillList {
public:
	UnitSkillList() = default;
	explicit UnitSkillList(const std::vector<UnitSkill> *prepared) : skills(*prepared) {}
	explicit UnitSkillList(std::vector<UnitSkill> read) : own(std::move(read)), skills(own) {}
	UnitSkillList(const UnitSkillList &) = delete;

	auto begin() const { return skills.begin(); }
	auto end() const { return skills.end(); }
	bool empty() const { return skills.empty(); }

private:
	std::vector<UnitSkill> own;
	std::span<const UnitSkill> skills;
};

/// Which skills a unit has, and in which rounds they work. Part of NewFightSkillModule.
class UnitSkills {
public:
	using Skills = std::vector<const Skill *>;

	/// Those of its set, of its buffs of the day and of its side's totems, with their follow-ups; an upgrade stands in
	/// place of the skill that it replaces. Without an occasion all of them.
	static UnitSkillList GetUnitSkillIds(const FightUnit &unit, std::optional<Occasion> occasion);
	static std::vector<UnitSkill> ReadSkills(const FightUnit &unit, std::optional<Occasion> occasion);
	/// The same for the rules that pass over a unit without a set of its own.
	static UnitSkillList OwnSkills(const FightUnit &unit, std::optional<Occasion> occasion = Occasions::RoundStart);
	static bool HasSkillSet(const FightUnit &unit);
	/// What a dragon among the player's pets has besides; null for others.
	static const Skill *SpeciesSkill(const FightUnit &unit);

	/// Of one set: what a level has unlocked, that without what is switched off, and what is used on an occasion.
	static Skills UnlockedSkills(int UnitLv, int SkillSetID);
	static Skills GetUnitUnLockSkill(const FightUnit &unit, int SkillSetID);
	static Skills GetUnitCanUseSkill(const FightUnit &unit, int SkillSetID, std::optional<Occasion> occasion);
	/// At a level, without follow-ups: what a list of skills shows.
	static Skills GetUnitCanUseSkill(int UnitLv, int SkillSetID);
	static Skills GetUnitCanUseSkillBySkillID(int CheckSkillID, std::optional<Occasion> occasion);
	static bool IsDisabled(const FightUnit &unit, const Skill &skill);

	static int GetSkillStartRound(const Skill &skill);
	static bool SkillIsStart(const Skill &skill, int round);
	/// The round falls on its period.
	static bool SkillIsCanTrigger(const Skill &skill, int round);
	/// Both, and the dice agree.
	static bool SkillTrigger(const Skill &skill, int round);

	/// The unit's always-on skills of an effect for which the dice agree, whatever the round.
	static Skills IsHavePassiveSkills(FightUnit &unit, int effect, bool IsUnderControl);
	/// The first such skill that is within the lasting part of its period, or null.
	static const Skill *IsHavePassiveSkills(FightUnit &unit, int effect, bool IsUnderControl, int round);
};
