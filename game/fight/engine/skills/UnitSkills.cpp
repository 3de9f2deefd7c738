/*
 * Turns skill set rows, buffs of the day and totems into the list of skills a unit has, and
 * answers whether a skill works in a given round. A set is narrowed by level and switched-off
 * skills, then by occasion, then widened with follow-ups and reduced to the last upgrades.
 * GetUnitSkillIds takes a list prepared for the fight where there is one and reads the tables
 * otherwise. The round tests ask for the start, then the period, and roll the dice last.
 */
#include "game/fight/engine/skills/UnitSkills.h"

#include "game/app/Util.h"
#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/sides/PreparedUnit.h"
#include "game/pets/PetKinds.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/group_skill_set_def.h"

#include <algorithm>

using Skills = UnitSkills::Skills;

namespace {

constexpr int DragonTag = 1, DragonSkill = 1167;

bool Has(const Skills &skills, const Skill *skill) { return std::ranges::count(skills, skill) > 0; }

/// Each skill once, and of a chain of upgrades only the last that is there.
Skills Upgraded(const Skills &candidates) {
	// With candidates A and B, where B is the upgrade of A, the walk from A marks both as seen and
	// keeps B. The walk ends at the first upgrade that is no candidate, so a gap in the chain
	// leaves both ends in the result. If B comes before A, A still walks to B, and the check on
	// the result keeps B from being listed twice.
	Skills seen, result;
	for (const Skill *skill : candidates) {
		if (Has(seen, skill)) continue;
		for (; Has(candidates, skill->Expansion()); skill = skill->Expansion()) seen.push_back(skill);
		seen.push_back(skill);
		if (!Has(result, skill)) result.push_back(skill);
	}
	return result;
}

// The occasion is asked of the skill itself only; its follow-ups come along whatever their own
// occasion is. Upgrades are sorted out last, so that a follow-up can also replace a skill of the
// set.
Skills UsedOn(const Skills &skills, std::optional<Occasion> occasion) {
	Skills candidates;
	for (const Skill *skill : skills) {
		if (occasion && skill->occasion != *occasion) continue;
		candidates.push_back(skill);
		candidates.insert(candidates.end(), skill->followUps.begin(), skill->followUps.end());
	}
	return Upgraded(candidates);
}

void AddTotemSkills(const FightUnit &unit, std::optional<Occasion> occasion, std::vector<UnitSkill> &to) {
	constexpr float PerPointOfRestraint = 0.05f;
	const auto &own = ThisFight::Data().Totems(unit.IsPlayers()), &other = ThisFight::Data().Totems(!unit.IsPlayers());
	for (const Entry::EntryData &entry : own.GetSkillEntryData()) {
		if (!entry.data) continue;
		// Each point by which the own attack bonus exceeds the other side's defence bonus adds a
		// twentieth. An entry of value 2 with 10 against 4 gives 2 * (6 * 0.05 + 1) = 2.6; with 4
		// against 8 it gives 1.6.
		float factor = entry.value * ((own.AtkAdd - other.DefAdd) * PerPointOfRestraint + 1);
		for (const Skill *skill :
		     UnitSkills::GetUnitCanUseSkillBySkillID(Truncate(entry.data->effect_para1()), occasion))
			to.push_back({skill, factor});
	}
}

bool DiceAgree(const Skill &skill) { return ThisFight::Chance(float(skill.row->trigger_type_rand())); }

} // namespace

Skills UnitSkills::UnlockedSkills(int UnitLv, int SkillSetID) {
	constexpr int Always = 0, FromLevel = 1;
	Skills skills;
	auto *set = CSV::group_skill_set_def::Find(SkillSetID);
	for (int i = 0; set && i < set->skill_id().size(); i++) {
		int type = set->skill_unlock_type()[i];
		// A skill of type 1 with parameter 30 is skipped at level 29 and kept at level 30. Every
		// type other than these two stays locked. An unknown set skips the loop and yields an
		// empty list.
		if (type != Always && (type != FromLevel || UnitLv < set->skill_unlock_type_para()[i])) continue;
		if (const Skill *skill = Skill::Find(set->skill_id()[i])) skills.push_back(skill);
	}
	return skills;
}

bool UnitSkills::IsDisabled(const FightUnit &unit, const Skill &skill) {
	return Util::ArrayContain(unit.DisabledSkillIDs, skill.id);
}

Skills UnitSkills::GetUnitUnLockSkill(const FightUnit &unit, int SkillSetID) {
	Skills skills = UnlockedSkills(unit.UnitLv, SkillSetID);
	// This happens before upgrades are sorted out. Switching off an upgrade therefore brings back
	// the skill it would have replaced, instead of losing both.
	std::erase_if(skills, [&](const Skill *skill) { return IsDisabled(unit, *skill); });
	return skills;
}

Skills UnitSkills::GetUnitCanUseSkill(const FightUnit &unit, int SkillSetID, std::optional<Occasion> occasion) {
	return UsedOn(GetUnitUnLockSkill(unit, SkillSetID), occasion);
}

Skills UnitSkills::GetUnitCanUseSkill(int UnitLv, int SkillSetID) {
	return Upgraded(UnlockedSkills(UnitLv, SkillSetID));
}

Skills UnitSkills::GetUnitCanUseSkillBySkillID(int CheckSkillID, std::optional<Occasion> occasion) {
	const Skill *skill = Skill::Find(CheckSkillID);
	return skill ? UsedOn({skill}, occasion) : Skills();
}

// Each set goes through the upgrades by itself. A skill that two sets share is listed twice, and
// an upgrade from a buff of the day does not replace a skill of the unit's own set. Totems count
// only in fights between players.
std::vector<UnitSkill> UnitSkills::ReadSkills(const FightUnit &unit, std::optional<Occasion> occasion) {
	std::vector<UnitSkill> skills;
	auto addSet = [&](int set) {
		for (const Skill *skill : GetUnitCanUseSkill(unit, set, occasion)) skills.push_back({skill, 1});
	};
	addSet(unit.SkillSetID);
	for (int set : unit.dailyBuffFightData.DailyBuffProvideSkillSets) addSet(set);
	if (IsBetweenPlayers(unit.fightType)) AddTotemSkills(unit, occasion, skills);
	return skills;
}

// A prepared list is only borrowed, so the result must not outlive the prepared unit, while a list
// read here is owned by the result. An occasion for which nothing was prepared falls through to
// the tables.
UnitSkillList UnitSkills::GetUnitSkillIds(const FightUnit &unit, std::optional<Occasion> occasion) {
	if (const PreparedUnit *prepared = ThisFight::Prepared(unit))
		if (auto *skills = occasion ? prepared->SkillsOn(*occasion) : &prepared->allSkills)
			return UnitSkillList(skills);
	return UnitSkillList(ReadSkills(unit, occasion));
}

UnitSkillList UnitSkills::OwnSkills(const FightUnit &unit, std::optional<Occasion> occasion) {
	return HasSkillSet(unit) ? GetUnitSkillIds(unit, occasion) : UnitSkillList();
}

bool UnitSkills::HasSkillSet(const FightUnit &unit) {
	const PreparedUnit *prepared = ThisFight::Prepared(unit);
	return prepared ? prepared->hasSkillSet : CSV::group_skill_set_def::ms_table.Contains(unit.SkillSetID);
}

const Skill *UnitSkills::SpeciesSkill(const FightUnit &unit) {
	if (const PreparedUnit *prepared = ThisFight::Prepared(unit)) return prepared->speciesSkill;
	// The player's pets count on the far side too, as when they fight each other.
	bool isOwnPet = unit.UnitType == UnitTypes::Pet || unit.UnitType == UnitTypes::OwnPetAsEnemy;
	return isOwnPet && PetKinds::PetIsHaveSpecies(unit.UnitID, DragonTag) ? Skill::Find(DragonSkill) : nullptr;
}

int UnitSkills::GetSkillStartRound(const Skill &skill) {
	// For a skill that works until a round, the parameter is its end, so its period is counted
	// from round 1.
	return skill.start == Skill::InRound || skill.start == Skill::FromRound ? skill.startPara : 1;
}

bool UnitSkills::SkillIsStart(const Skill &skill, int round) {
	// Both bounds include the round itself: with a parameter of 3, FromRound begins in round 3 and
	// UntilRound still holds in round 3. Any other kind of start never works here.
	switch (skill.start) {
	case Skill::InRound: return round == skill.startPara;
	case Skill::FromRound: return round >= skill.startPara;
	case Skill::UntilRound: return round <= skill.startPara;
	default: return false;
	}
}

/// How far a round lies into the period of a skill.
static int IntoPeriod(const Skill &skill, int round) {
	// With start 2 and period 3, rounds 2, 5 and 8 give 0 and round 3 gives 1. The period must not
	// be 0; both callers test for that first.
	return (round - UnitSkills::GetSkillStartRound(skill)) % skill.row->trigger_type_para();
}

bool UnitSkills::SkillIsCanTrigger(const Skill &skill, int round) {
	return skill.row->trigger_type() == 0 && (skill.row->trigger_type_para() == 0 || IntoPeriod(skill, round) == 0);
}

bool UnitSkills::SkillTrigger(const Skill &skill, int round) {
	return SkillIsStart(skill, round) && SkillIsCanTrigger(skill, round) && DiceAgree(skill);
}

Skills UnitSkills::IsHavePassiveSkills(FightUnit &unit, int effect, bool IsUnderControl) {
	Skills skills;
	if (IsUnderControl && !UnitControl::IsCanUseSkill(unit)) return skills;
	// All occasions are searched here, unlike in the overload below, which keeps to the default of
	// OwnSkills. Switched-off skills are tested again because totem skills and follow-ups never
	// passed that filter.
	for (auto [skill, factor] : OwnSkills(unit, std::nullopt))
		if (skill->IsAlwaysOn(effect) && !IsDisabled(unit, *skill) && DiceAgree(*skill)) skills.push_back(skill);
	return skills;
}

const Skill *UnitSkills::IsHavePassiveSkills(FightUnit &unit, int effect, bool IsUnderControl, int round) {
	if (IsUnderControl && !UnitControl::IsCanUseSkill(unit)) return nullptr;
	for (auto [skill, factor] : OwnSkills(unit)) {
		if (!skill->IsAlwaysOn(effect) || IsDisabled(unit, *skill) || skill->row->trigger_type() != 0) continue;
		// With start 1, period 4 and duration 2, the skill holds in rounds 1 and 2, rests in 3 and
		// 4, and holds again in 5. A period of 0 means it never rests.
		bool lasts = skill->row->trigger_type_para() == 0 || IntoPeriod(*skill, round) < skill->duration;
		// When the dice refuse, the search goes on to the next skill.
		if (lasts && DiceAgree(*skill)) return skill;
	}
	return nullptr;
}
