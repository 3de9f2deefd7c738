/*
 * Gives units skills that are not their own. InitHaloSkill empties the halo lists, then walks the
 * unlocked skills of each unit and lets Shine append what a working halo grants to its targets,
 * both to the current list and to the record of the round. AddMonthCardSkill takes another way:
 * PutInForce turns card ids into a buff of the side and passive effects on the targets.
 */
#include "game/fight/engine/skills/GrantedSkills.h"

#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillTargets.h"
#include "game/fight/engine/skills/SkillTexts.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/shop/cards/MonthCardManager.h"
#include "tables/group_skill_passivity_def.h"

/// A halo shines while its owner lives, or else for some rounds after its death.
static bool Shines(const Skill &halo, const FightUnit &owner) {
	if (halo.start != Skill::AtDeath) return !owner.IsDead();
	// A startPara below 1 sets no limit. With startPara 2 and DeadRound 3 the halo still shines in
	// round 4 (1 < 2) but not in round 5.
	return owner.IsDead() && (halo.startPara < 1 || ThisFight::Round() - owner.DeadRound < halo.startPara);
}

static void Shine(FightProgress &fight, const Skill &halo, FightUnit &owner) {
	auto &texts = owner.IsPlayers() ? fight.HeroHaloSkillIDs : fight.MonsterHaloSkillIDs;
	texts[FightAttributes::GetUnitName(owner)].push_back(Format("{0}_{1}_", halo.id, ThisFight::Round()) +
	                                                     SkillTexts::GetSinleSkillSetDesc(owner.UnitLv, halo.id, 0));
	for (FightUnit *target : SkillTargets::GetSkillTarget(owner, halo)) {
		for (float id : halo.parameters) {
			HaloSkillData granted{Truncate(id), halo.id, halo.effect == Effects::DetonatingHalo};
			target->HaloSkills.push_back(granted);
			target->HaloSkillDic[ThisFight::Round()].push_back(granted);
		}
	}
}

void GrantedSkills::InitHaloSkill(FightProgress &fight) {
	// The lists are emptied in a pass of their own, because a halo may reach units that come later
	// in the walk; clearing them there would wipe what was just granted.
	fight.fightData->ForAllUnits([](FightUnit &unit) { unit.HaloSkills.clear(); });
	fight.fightData->ForAllUnits([&](FightUnit &unit) {
		for (const Skill *skill : UnitSkills::GetUnitUnLockSkill(unit, unit.SkillSetID)) {
			// Has to come before Shines, which counts the rounds since death from DeadRound.
			if (unit.IsDead() && unit.DeadRound == 0) unit.DeadRound = ThisFight::Round() - 1;
			if (Effects::IsHalo(skill->effect) && Shines(*skill, unit)) Shine(fight, *skill, unit);
		}
	});
}

static void PutInForce(NewFightData &fight, bool players, const std::vector<int> &skillIDs) {
	FightUnit *source = nullptr;
	// There is no break, so the first unit of the last filled column becomes the source. A side
	// without units leaves it null, and its ids are skipped.
	for (const auto &[column, units] : fight.Side(players))
		if (!units.empty()) source = units[0].get();
	for (int id : skillIDs) {
		const Skill *skill = source && id != 0 ? Skill::Find(id) : nullptr;
		if (!skill) continue;
		auto buff = SkillDispatch::CreateSideBuff(*skill, 1);
		buff->type = skill->row->type();
		// Replaces the -1 that CreateSideBuff puts here.
		buff->ContinueRound = skill->duration;
		fight.SideBuffs(players).push_back(std::move(buff));
		for (FightUnit *target : SkillTargets::GetSkillTarget(*source, *skill))
			target->passiveEffectsDatas.push_back({.SkillID = id,
			                                       .EffectID = skill->effect,
			                                       .StartRound = 1,
			                                       .StartActivityTimes = fight.NumberOfActions,
			                                       .EndRound = skill->duration + Effects::GraceRounds(skill->effect)});
	}
}

void GrantedSkills::AddMonthCardSkill(NewFightData &fightData) {
	if (MonthCardManager::Runs()) PutInForce(fightData, true, MonthCardManager::FittedSkills());
	PutInForce(fightData, false, fightData.EnemyMonthCardSkill);
}
