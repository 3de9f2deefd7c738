/*
 * Turns an exchange into text and back. Text and Read have to keep the same order: attacker,
 * defender, then three fields each for hit, back, second and secondBack.
 */
#include "game/fight/encounters/rules/Exchange.h"

#include "engine/base/Texts.h"

std::string Blow::Text() const {
	return Format("是否被反击={0}|反击是否暴击={1}|反击伤害={2}", lands, isCritical, damage);
}

std::string Exchange::Text() const {
	return Format("攻击单位={0}|被攻击单位={1}|是否命中={2}|是否暴击={3}|攻击伤害={4}|", attacker, defender, hit.lands,
	              hit.isCritical, hit.damage) +
	       back.Text() +
	       Format("|是否连击={0}|连击是否暴击={1}|连击伤害={2}", second.lands, second.isCritical, second.damage) +
	       Format("|连击后是否被反击={0}|连击后反击是否暴击={1}|连击后反击伤害={2}", secondBack.lands,
	              secondBack.isCritical, secondBack.damage);
}

Exchange Exchange::Read(std::string_view text) {
	constexpr size_t Fields = 14;
	std::vector<std::string> values = Split(text, "|");
	// Without a "=" find gives npos, and npos + 1 is 0, so the whole field is kept.
	for (std::string &field : values) field = ToLower(field.substr(field.find('=') + 1));
	// A text that is too short gets empty fields, so that the fixed places below exist.
	values.resize(Fields);
	auto blow = [&](size_t at) { return Blow{values[at] == "true", values[at + 1] == "true", ToInt(values[at + 2])}; };
	return {ToInt(values[0]), ToInt(values[1]), blow(2), blow(5), blow(8), blow(11)};
}
