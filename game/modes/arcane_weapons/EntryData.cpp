/*
 * Turns a saved or drawn ability into something that can be shown, compared, rolled and sent into
 * a fight. What it does comes from its table row, which Loaded looks up by id and keeps in data;
 * until then, or when the id has no row, the texts are empty and EffectIsSame is false.
 * LoadFightData therefore ends with Loaded.
 */
#include "game/modes/arcane_weapons/EntryData.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/DescFormat.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>
#include <cmath>

namespace Entry {

void EntryData::Loaded() {
	constexpr float Whole = 100;
	data = CSV::addition_attribute_effect_def::Find(id);
	if (!data || !data->is_percent() || data->effect_num_min() != Whole || data->effect_num_max() != Whole) return;
	// Made when such an effect was a part of the amount, which a small amount lost: now it is all of it, so much rarer.
	if (value == Whole) return;
	// A probability of 2000 with value 30 becomes 600 with value 100, or the row's minimum if that
	// is higher. The value of 100 also stops a second call from lowering the chance again.
	probability = std::max(probability * value / Whole, float(data->trigger_probability_min()));
	value = Whole;
}

/// A skill's strength is that of the entry times a number of the skill.
static float SkillFactor(const CSV::group_skill_passivity_def &skill) {
	constexpr int ByFirst[] = {10200, 10800, 20200}, BySecond[] = {10100, 10501, 11100};
	if (std::ranges::count(ByFirst, skill.effect_id())) return std::abs(skill.effect_para()[0]);
	if (std::ranges::count(BySecond, skill.effect_id())) return std::abs(skill.effect_para()[1]);
	return 1;
}

std::string EntryData::EffectDescNoColor() const {
	constexpr int Skill = 3;
	if (!data) return "";
	// Probabilities count in 10000ths, so 250 shows as 2.50.
	std::string text = Replace(DescFormat::GetDesc(data->desc()), "{0}", Fixed(probability / 100, 2));
	if (data->effect_type() != Skill) return Replace(text, "{1}", (value < 0 ? "" : " ") + Fixed(value, 2));
	auto *skill = CSV::group_skill_passivity_def::Find(data->effect_para1());
	return skill ? Replace(text, "{1}", Fixed(value * SkillFactor(*skill), 2)) : text;
}

std::string EntryData::EffectDesc() const { return "<color=#0000FF>" + EffectDescNoColor() + "</color>"; }

bool EntryData::EffectIsSame(int type, int param) const {
	return data && data->effect_type() == type && data->effect_para1() == param;
}

std::string EntryData::EffectString() const {
	if (!data) return "";
	return Format("{0} {1} {2} {3}", data->effect_type(), data->effect_para1(), data->effect_para2(),
	              data->effect_para3());
}

bool EntryData::Happens() const {
	constexpr int Sure = 10000;
	// A probability of 250 wins on draws 0 to 249; zero or less loses without a draw.
	return probability >= Sure || (probability > 0 && probability > float(RandomUtil::Range(0, Sure)));
}

std::string EntryData::SaveFightData() const { return AsText(id) + "_" + AsText(probability) + "_" + AsText(value); }

void EntryData::LoadFightData(const std::string &msg) {
	auto parts = Split(msg, "_");
	// Checked before the first assignment, so a short text leaves the old ability whole.
	if (parts.size() < 3) return;
	id = ToInt(parts[0]), probability = ToFloat(parts[1]), value = ToFloat(parts[2]);
	Loaded();
}

} // namespace Entry
