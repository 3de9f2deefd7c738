/*
 * Adds up what the learned skills give to the home's defence, and works out which skills are open,
 * what the next level costs and how a skill's text reads. The state is SkillDic of the invasion
 * record, keyed by the skill's id as text; the table supplies the rest. A skill without unlock
 * terms is open even before it has a record, but GetHomeBuildAddPara counts it only once Learn has
 * made one, which is why LearnFreeOnes has to run before the sums are needed.
 */
#include "game/home/invasion/HomeInvasionSkill.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/strengthen/Curves.h"
#include "game/items/costs/Costs.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "tables/animal_attack_skill.h"

#include <algorithm>
#include <cmath>

using InvasionRecords::Invasion;

static float Growth(const CSV::animal_attack_skill &skill, int effect, int level) {
	return Curves{skill.effect_lv_paras1(), skill.effect_lv_paras2(), skill.effect_lv_paras3()}.At(effect, level);
}

int HomeInvasionSkill::GetSkillLv(int SkillID) {
	auto *learned = Invasion().SkillDic.Find(AsText(SkillID));
	return learned ? (*learned)->Lv : 0;
}

float HomeInvasionSkill::GetHomeBuildAddPara(int effectType, int para1, int para2, int IsPercent) {
	float sum = 0;
	// Goes over the records, so a skill at level 0 still adds its table value and its growth at 0.
	// A record whose id is not in the table is passed over.
	for (auto &[key, learned] : Invasion().SkillDic) {
		auto *skill = CSV::animal_attack_skill::Find(learned->ID);
		if (!skill) continue;
		CommonEffectModule::ForEffects(*skill, {effectType, IsPercent, para1, para2},
		                               [&](int i, float value) { sum += value + Growth(*skill, i, learned->Lv); });
	}
	return sum;
}

bool HomeInvasionSkill::IsOpen(const CSV::animal_attack_skill &skill) {
	return UnlockTerms(skill).AreNone() || Invasion().SkillDic.Contains(AsText(skill.id()));
}

bool HomeInvasionSkill::HasParents(const CSV::animal_attack_skill &skill) {
	// An id that the table does not have blocks nothing; of the parents it does have, a single
	// closed one is enough for false.
	for (int id : skill.parent_id())
		if (auto *parent = CSV::animal_attack_skill::Find(id); parent && !IsOpen(*parent)) return false;
	return true;
}

std::shared_ptr<SkillInfo> HomeInvasionSkill::Learn(int SkillID) {
	auto &record = Invasion().SkillDic[AsText(SkillID)];
	// For a new id the index operator has just put in an empty pointer. A record that was there
	// keeps its level.
	if (!record) record = std::make_shared<SkillInfo>(SkillInfo{SkillID, 0, true});
	return record;
}

void HomeInvasionSkill::LearnFreeOnes() {
	for (const auto &skill : CSV::animal_attack_skill::ms_table)
		if (UnlockTerms(skill).AreNone()) Learn(skill.id());
}

bool HomeInvasionSkill::AddsGuards(const CSV::animal_attack_skill &skill) {
	constexpr int MoreGuards = 27; ///< an effect
	return std::ranges::count(skill.effect_ids(), MoreGuards) > 0;
}

Costs HomeInvasionSkill::LevelCosts(const CSV::animal_attack_skill &skill, int level) {
	Curves counts{skill.lv_material_paras1(), skill.lv_material_paras2(), skill.lv_material_paras3()};
	Costs costs;
	for (int i = 0; level < skill.max_level() && i < skill.lv_material_types().size(); i++)
		if (int type = skill.lv_material_types()[i])
			costs.push_back({type, skill.lv_material_ids()[i], Truncate(counts.At(i, level))});
	return costs;
}

/// "Health +{0}%" of "Health +{0}%, next level +{1}%".
static std::string WithoutNextLevel(const std::string &text) {
	// Cuts at the last comma before {1}, Western or Chinese. Without {1} or such a comma the text
	// stays whole.
	size_t next = text.find("{1}");
	for (const char *comma : {", ", "，"})
		if (size_t at = text.rfind(comma, next); next != text.npos && at != text.npos) return text.substr(0, at);
	return text;
}

std::string HomeInvasionSkill::Describe(const CSV::animal_attack_skill &skill, int level) {
	constexpr int MostEffects = 4;
	std::string text = DescFormat::GetDesc(skill.skill_desc());
	if (level >= skill.max_level()) text = WithoutNextLevel(text);
	if (text.find("{0}") == text.npos || skill.effect_ids().size() > MostEffects) return text;
	// Each effect takes three places: now, next and the difference, so the second effect starts at
	// {3}. Now and next are cut to two decimals, 12.345 becoming 12.34; at the highest level they
	// are equal and the difference is 0.
	int place = 0;
	for (int i = 0; i < skill.effect_ids().size(); i++) {
		auto shown = [&](int at) {
			return float(Truncate((skill.effect_paras3()[i] + Growth(skill, i, at)) * 100)) / 100;
		};
		float now = shown(level), next = shown(level < skill.max_level() ? level + 1 : level);
		for (float value : {now, next, std::nearbyint((next - now) * 100) / 100})
			text = Replace(text, "{" + AsText(place++) + "}", AsText(value));
	}
	return text;
}
