#pragma once

#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/skills/UnitSkills.h"

// An effect reaches a unit from three sources: its buffs, its passive effects and its always-on skills. These walks
// pass over whatever has no skill, and bear a list that changes meanwhile.

using EffectList = std::initializer_list<int>;

inline bool IsOneOf(int effect, EffectList effects) {
	for (int one : effects)
		if (one == effect) return true;
	return false;
}

/// The first buff of one of the effects for which `fits(buff, skill)` holds; null when there is none.
template<class Fits>
std::shared_ptr<NewFightBuffInfo> FindBuff(const FightUnit &unit, EffectList effects, Fits &&fits) {
	for (size_t i = 0; i < unit.BuffList.size(); i++) {
		if (!IsOneOf(unit.BuffList[i]->EffectID, effects)) continue;
		auto buff = unit.BuffList[i];
		if (const Skill *skill = Skill::Find(buff->ID); skill && fits(*buff, *skill)) return buff;
	}
	return nullptr;
}

inline std::shared_ptr<NewFightBuffInfo> FirstBuff(const FightUnit &unit, int effect) {
	return FindBuff(unit, {effect}, [](auto &, auto &) { return true; });
}

/// Calls `act(buff, skill)`.
template<class Do> void ForBuffs(const FightUnit &unit, EffectList effects, Do &&act) {
	FindBuff(unit, effects, [&](NewFightBuffInfo &buff, const Skill &skill) {
		act(buff, skill);
		return false;
	});
}

/// The first that works in this round; null when none does.
inline PassiveEffectsData *FirstPassive(FightUnit &unit, EffectList effects) {
	for (PassiveEffectsData &passive : unit.passiveEffectsDatas)
		if (IsOneOf(passive.EffectID, effects) && passive.ActiveIn(ThisFight::Round())) return &passive;
	return nullptr;
}

/// Calls `act(passive, skill)` for those that work in this round.
template<class Do> void ForPassives(const FightUnit &unit, EffectList effects, Do &&act) {
	for (size_t i = 0, count = unit.passiveEffectsDatas.size(); i < count; i++) {
		const PassiveEffectsData passive = unit.passiveEffectsDatas[i];
		if (!IsOneOf(passive.EffectID, effects) || !passive.ActiveIn(ThisFight::Round())) continue;
		if (const Skill *skill = Skill::Find(passive.SkillID)) act(passive, *skill);
	}
}

/// Calls `act(skill, factor)` for those that trigger now.
template<class Do> void ForAlwaysOn(const FightUnit &unit, int effect, Do &&act) {
	for (auto [skill, factor] : UnitSkills::OwnSkills(unit))
		if (skill->IsAlwaysOn(effect) && UnitSkills::SkillTrigger(*skill, ThisFight::Round())) act(*skill, factor);
}
