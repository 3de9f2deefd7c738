/*
 * Writes the texts that players read about skills, buffs and damage. A template from the tables
 * has its placeholders filled with numbers worked out from the skill's parameters: for a skill
 * from one level and attack value, for a buff from the two units in the current fight, if both are
 * found. Timing and duration are worded separately and added at the end. What a parameter means
 * depends on the effect, so most branches here choose which index an amount starts at. An unknown
 * skill id gives an empty text.
 */
#include "game/fight/engine/skills/SkillTexts.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"
#include "tables/group_skill_effect_def.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/role_attribute_def.h"
#include "tables/talisman_def.h"

#include <algorithm>
#include <cmath>

using namespace Effects;

namespace {

// Ids for Word. The texts for InRound, FromRound, UntilRound, EveryRounds and ForRounds go through
// Format and take one number; DamageKinds is a single text that holds several names divided by
// "|".
enum {
	InRound = 15,
	FromRound = 2347,
	UntilRound = 2348,
	EveryRounds = 2349,
	ToTheEnd = 2351,
	ForRounds = 2352,
	OnCondition = 2365,
	ForOneRound = 2366,
	When = 2447,
	HowLong = 2448,
	BuffLasts = 2459,
	DamageKinds = 2606,
	CriticalHit = 4600,
	PlainHit = 4601,
	Reflected = 4602,
	EveryRound = 9201,
};

std::string Coloured(std::string_view colour, const std::string &text) {
	return std::string("<color=").append(colour).append(">").append(text).append("</color>");
}
std::string Wound(const std::string &text) { return Coloured("#ab0e0e", text); }
std::string Cure(const std::string &text) { return Coloured("green", text); }
std::string WholeText(float value) { return AsText(Truncate(value)); }
/// Plainly, with the sign of a skill that counts in percent.
std::string Amount(const Skill &skill, float value) { return AsText(value) + (skill.percent == 1 ? "%" : ""); }

/// A text whose placeholders are being filled.
struct Template {
	std::string text;
	void Fill(std::string_view place, const std::string &with) { text = Replace(std::move(text), place, with); }
	/// An English name has its capital only at the beginning.
	void FillAttribute(std::string_view place, int attribute) {
		// The test must come before Fill, which removes the placeholder. It looks at the text as
		// filled so far, so an earlier fill never moves a name to the beginning unless it leaves
		// nothing in front.
		std::string name = SkillTexts::AttributeName(attribute);
		Fill(place, text.starts_with(place) ? name : ToLower(name));
	}
};

/// {b}, {c} and {prob} of most effects.
void FillAmounts(Template &desc, const Skill &skill, float level, float attack) {
	size_t count = skill.parameters.size();
	// The level's share of the attack is capped at 2. With parameters 50 and 0.02 and an attack of
	// 1000, level 60 gives 50 + 1.2 × 1000 = 1250, while level 150 would reach 3 and is held at 2,
	// giving 2050. The target's level is unknown here, so unlike BuffValue nothing is taken off
	// for it.
	float value = skill.P(0) + skill.P(1) * level;
	if (IsHurt(skill.effect) && !skill.percent)
		desc.Fill("{b}", WholeText(skill.P(0) + std::min(skill.P(1) * level, 2.0f) * attack));
	else if (count >= 2)
		desc.Fill("{b}", skill.percent ? Fixed(value, 1) + (skill.percent == 1 ? "%" : "") : WholeText(value));
	else if (count == 1)
		desc.Fill("{b}", AsText(skill.P(0)));
	if (count > 2) desc.Fill("{c}", AsText(skill.P(2)));
	// The value counts in hundredths of a percent, so 2500 reads as 25%.
	desc.Fill("{prob}", AsText(Truncate(value) / 100) + "%");
}

void FillSkill(Template &desc, const Skill &skill, float level, float attack) {
	// Must run before FillAmounts, which would put its own sum into {b}; once the placeholder is
	// gone, that later fill finds nothing to replace.
	if (skill.effect == Strikes) {
		desc.Fill("{b}", AsText(skill.P(0)) + "%");
		desc.Fill("{c}", AsText(skill.P(1)) + "%");
	}
	desc.Fill("{a}", AsText(skill.row->trigger_type_rand() / 100));
	if (skill.effect == Brink) desc.Fill("{d}", Amount(skill, skill.P(1) + skill.P(2) * level));
	if (!IsOneOf(skill.effect, {Raise, Reduce, Resist, Lower, WeakenTaken, WeakenGiven}))
		return FillAmounts(desc, skill, level, attack);
	// The parameters before this index say what is changed, not by how much. WeakenTaken with 1,
	// 2, 0, 10 and 0.5 at level 40 gives 10 + 0.5 × 40 = 30.
	size_t first = IsOneOf(skill.effect, {WeakenTaken, WeakenGiven}) ? 3 : 1;
	desc.Fill("{b}", Amount(skill, skill.P(first) + skill.P(first + 1) * level));
	desc.Fill("{c}", AsText(skill.P(3)));
}

std::string TriggerText(const Skill &skill) {
	int round = skill.startPara, period = skill.row->trigger_type_para();
	// "Until round 1" covers a single round, so it is worded as "in round 1".
	if (skill.start == Skill::InRound || (skill.start == Skill::UntilRound && round == 1))
		return Format(Word(InRound), round);
	if (skill.start != Skill::FromRound && skill.start != Skill::UntilRound) return Word(OnCondition);
	std::string text;
	if (skill.start == Skill::UntilRound)
		text = Format(Word(UntilRound), round) + Punctuation::Comma();
	else if (round >= 2)
		text = Format(Word(FromRound), round) + Punctuation::Comma();
	// The period is worded only for trigger type 0. Starting from round 3 with a period of 2 gives
	// both parts; starting from round 1 gives the period alone.
	if (skill.row->trigger_type() != 0) return text;
	return text + (period < 2 ? Word(EveryRound) : Format(Word(EveryRounds), period));
}

std::string DurationText(const Skill &skill) {
	int type = skill.row->trigger_still_time();
	// For type 1 the duration is the number of a round; for type 0 it is a count of rounds, and
	// anything below 1 lasts to the end.
	if (type == 1) return Format(Word(UntilRound), skill.duration);
	if (type != 0 || skill.duration < 1) return Word(ToTheEnd);
	bool isUntilNext = IsOneOf(skill.effect, {Taunt, Freeze, Sink, Collapse}); // beyond the round in which it begins
	// A Freeze of 1 therefore reads as 2 rounds, while a Raise of 1 reads as one round.
	int rounds = skill.duration + (isUntilNext ? 1 : 0);
	return rounds == 1 ? Word(ForOneRound) : Format(Word(ForRounds), rounds);
}

Template BuffTemplate(const Skill &skill) { return {DescFormat::GetDesc(skill.effectRow->buff_desc())}; }

/// Of a buff whose units are not known.
std::string PlainBuffText(const Skill &skill) {
	// Without the units no level is known, so only the first parameter can be shown, and other
	// placeholders stay as they are.
	Template desc = BuffTemplate(skill);
	desc.Fill("{a}", Amount(skill, skill.P(0)));
	return desc.text;
}

// Works out the amount from both levels. For plain damage with 100, 0.03 and 0.01, a source of
// level 80 and a target of level 60 give a factor of 2.4 - 0.6 = 1.8, and with a base attack of
// 500 the result is 1000. The factor stays between 0 and 2, so a target of far higher level still
// faces the fixed part.
float BuffValue(const Skill &skill, FightUnit &source, const FightUnit &target) {
	auto sourceLevel = float(source.UnitLv), targetLevel = float(target.UnitLv);
	if (IsHurt(skill.effect) && !skill.percent)
		return skill.P(0) + std::clamp(skill.P(1) * sourceLevel - skill.P(2) * targetLevel, 0.0f, 2.0f) *
		                        FightAttributes::GetUnitBaseAttrib(ThisFight::Data(), source, Attributes::AllAttacks);
	size_t first = 0;
	if (skill.subKind == 1 || skill.effect == Reduce)
		first = 1;
	else if (skill.effect == Resist)
		first = 2;
	else if (IsOneOf(skill.effect, {WeakenTaken, WeakenGiven}))
		first = 3;
	// The target's level adds to a beneficial buff and takes from any other. With 20, 0.5 and 0.2
	// from the first index, source level 40 and target level 50, the result is 50 or 30.
	float byTarget = skill.P(first + 2) * targetLevel;
	return skill.P(first) + skill.P(first + 1) * sourceLevel + (skill.kind == Beneficial ? byTarget : -byTarget);
}

std::string DamageKindName(const Skill &skill) {
	constexpr int OrdinaryHit = 3;
	// Kinds count from 0 in the divided text, so the default of 3 is the fourth name. A negative
	// number turns into a huge one here and ends in the empty name.
	size_t kind = skill.effect == Reduce ? skill.Whole(0) : skill.parameters.size() > 3 ? skill.Whole(3) : OrdinaryHit;
	auto names = Split(Word(DamageKinds), "|");
	return kind < names.size() ? names[kind] : "";
}

std::string WeakenedEffectName(const Skill &skill) {
	// A third parameter of 0 means that a whole class of effects is weakened, named by the first
	// two; otherwise it is the id of one effect.
	if (skill.P(2) == 0) return SkillTexts::GetSkillTypeName(skill.Whole(0), skill.Whole(1));
	auto *effect = CSV::group_skill_effect_def::Find(skill.Whole(2));
	return effect ? DescFormat::GetDesc(effect->name()) : "";
}

std::string ListedNames(const Skill &skill) {
	std::vector<std::string> names;
	for (float listed : skill.parameters) {
		if (!CSV::group_skill_passivity_def::Find(Truncate(listed))) continue;
		std::string name = SkillTexts::GetShortName(Truncate(listed));
		// Ranks of one skill share a short name, which should appear once.
		if (!std::ranges::count(names, name)) names.push_back(name);
	}
	return Join(names, Punctuation::Also());
}

} // namespace

std::string SkillTexts::AttributeName(int AttribID) {
	auto *attribute = CSV::role_attribute_def::Find(AttribID);
	return attribute ? DescFormat::GetDesc(attribute->attribute_name()) : "";
}

std::string SkillTexts::GetShortName(int SkillID) {
	const Skill *skill = Skill::Find(SkillID);
	// Cuts the name at the first "·", so that names differing only after it become one.
	// GetSkillSetDesc groups its texts by this.
	return skill ? Split(skill->Name(), "·")[0] : "";
}

OrderedMap<std::string, std::string> SkillTexts::GetSkillSetDesc(int UnitLv, const std::vector<int> &SkillSetIDArray,
                                                                 float AttDamage,
                                                                 const std::vector<int> &DisableSkills) {
	OrderedMap<std::string, std::string> descs;
	OrderedMap<std::string, int> lastRank;
	for (int set : SkillSetIDArray) {
		auto usable = UnitSkills::GetUnitCanUseSkill(UnitLv, set);
		for (const Skill *skill : UnitSkills::UnlockedSkills(UnitLv, set)) {
			// A skill must be unlocked, usable and not disabled to be described.
			if (!std::ranges::count(usable, skill) || Util::ArrayContain(DisableSkills, skill->id)) continue;
			std::string name = GetShortName(skill->id);
			descs[name] += GetSinleSkillSetDesc(UnitLv, skill->id, AttDamage) + "\n";
			lastRank[name] = skill->id;
		}
	}
	// Timing is added in a loop of its own because the last rank under a name is known only after
	// all sets are read. Each name gets it once, on a new line, from that last rank.
	for (auto &[name, desc] : descs)
		desc += Word(When) + getTriggerTimeDesc(lastRank[name]) + Punctuation::Comma() + Word(HowLong) +
		        getBuffTriggerTimeDesc(lastRank[name]);
	return descs;
}

std::string SkillTexts::GetSinleSkillSetDesc(int UnitLv, int SkillID, float AttDamage) {
	const Skill *found = Skill::Find(SkillID);
	if (!found) return "";
	const Skill &skill = *found;
	auto level = float(UnitLv);
	// Describes a skill named in the parameters by calling this method again, so such lists must
	// not lead back to the same skill.
	auto descOf = [&](float id) { return GetSinleSkillSetDesc(UnitLv, Truncate(id), AttDamage); };
	Template desc{DescFormat::GetDesc(skill.row->desc())};
	// This effect and AttributeSwitch mix attribute ids with amounts in an order of their own, so
	// they return before FillSkill would read them differently.
	if (skill.effect == Anger) {
		desc.Fill("{a}", AsText(skill.P(1)) + "%");
		desc.FillAttribute("{b}", skill.Whole(0));
		desc.Fill("{c}", Amount(skill, skill.P(2) + skill.P(3) * level));
		return desc.text;
	}
	if (skill.effect == AttributeSwitch) {
		desc.FillAttribute("{a}", skill.Whole(0));
		desc.Fill("{b}", AsText(skill.P(1)) + "%");
		desc.FillAttribute("{c}", skill.Whole(2));
		desc.Fill("{d}", AsText(skill.P(3) + skill.P(4) * level) + "%");
		return desc.text;
	}
	// The granted skills' texts come filled with their own numbers. FillSkill then runs over the
	// whole text, so a placeholder still open in one of them would take this skill's values.
	if (skill.effect == Halo)
		for (float id : skill.parameters)
			if (const Skill *granted = Skill::Find(Truncate(id)))
				desc.text += "\n" + granted->Name() + Punctuation::Colon() + descOf(id);
	FillSkill(desc, skill, level, AttDamage);
	// The full stop takes several bytes in UTF-8, hence the cut by its size and not by one
	// character.
	if (std::string_view stop = "。"; desc.text.ends_with(stop)) desc.text.resize(desc.text.size() - stop.size());
	// Added after filling and after the stop is cut, so both touch only the skill's own sentence
	// and not the listed ones.
	if (skill.effect == WildCard)
		for (float id : skill.parameters) desc.text += "\n\u00A0\u00A0" + descOf(id) + ";";
	return desc.text;
}

std::string SkillTexts::getTriggerTimeDesc(int SkillID) {
	const Skill *skill = Skill::Find(SkillID);
	return skill ? Coloured("red", TriggerText(*skill)) : "";
}

std::string SkillTexts::getBuffTriggerTimeDesc(int SkillID) {
	const Skill *skill = Skill::Find(SkillID);
	return skill ? Coloured("red", DurationText(*skill)) : "";
}

std::string SkillTexts::GetBuffDesc(const NewFightBuffInfo &buffInfo) {
	const Skill *found = Skill::Find(buffInfo.ID);
	if (!found) return "";
	const Skill &skill = *found;
	FightUnit *source = ThisFight::Unit(buffInfo.AttCode), *target = ThisFight::Unit(buffInfo.DefendCode);
	// Either unit may be absent from the current fight, and BuffValue needs both.
	if (!source || !target) return PlainBuffText(skill);

	Template desc = BuffTemplate(skill);
	// The parameters are skill ids here, so this must return before BuffValue would add them up as
	// amounts.
	if (skill.effect == RemoveListed) {
		desc.Fill("{a}", ListedNames(skill));
		return desc.text + Punctuation::LineEnd();
	}
	float value = BuffValue(skill, *source, *target);
	// Only these two grow with their stacks: 12 at 3 stacks shows 36. A stack number below 1
	// counts as one.
	if (IsOneOf(skill.effect, {Raise, Lower})) value *= float(std::max(buffInfo.StackNum, 1));
	if (IsOneOf(skill.effect, {Reduce, Reflect})) desc.Fill("{id}", DamageKindName(skill));
	desc.Fill("{a}", skill.percent == 1 ? Fixed(value, 1) + "%" : WholeText(value));
	if (skill.effect == Brink) desc.Fill("{c}", Amount(skill, skill.P(1) + skill.P(2) * float(source->UnitLv)));
	desc.FillAttribute("{attr}", skill.Whole(0));
	desc.Fill("{prob}", AsText(value / 100) + "%");
	desc.Fill("{skill}", WeakenedEffectName(skill));
	return desc.text + Punctuation::LineEnd() + Word(BuffLasts) + getBuffTriggerTimeDesc(skill.id);
}

std::string SkillTexts::MonthCardText(int SkillID) {
	const Skill *skill = Skill::Find(SkillID);
	// Gives the row's text as it stands, with no placeholder filled.
	return skill && skill->IsOfMonthCard() ? DescFormat::GetDesc(skill->row->desc()) : "";
}

std::string SkillTexts::GetPassiveDesc(const PassiveEffectsData &data) {
	const Skill *skill = Skill::Find(data.SkillID);
	return skill ? PlainBuffText(*skill) + Word(BuffLasts) + getBuffTriggerTimeDesc(skill->id) : "";
}

std::string SkillTexts::GetSkillTypeName(int type, int typePara) {
	// The words for each type, by typePara from 1.
	static const std::vector<int> words[] = {{2622, 2623, 2624, 2625, 2626, 2627, 2628, 2629, 2630, 2631, 2632},
	                                         {2622, 2633, 2634, 2625, 2626, 2627, 2630, 2635},
	                                         {2636, 2637, 2638}};
	// Both numbers count from 1 and the lists differ in length: type 2 with typePara 3 gives word
	// 2634, while type 3 ends at 3. Anything outside gives an empty text.
	if (type < 1 || type > int(std::size(words)) || typePara < 1 || typePara > int(words[type - 1].size())) return "";
	return Word(words[type - 1][typePara - 1]);
}

std::string SkillTexts::GetSkillDamageHint(int SkillID, float Damage) {
	const Skill *skill = Skill::Find(SkillID);
	// Only effects that work at once are worded here; those that stay on a unit go through
	// GetBuffDamageHint.
	if (!skill || skill->overlay != Skill::AtOnce) return "";
	if (IsHurt(skill->effect) || skill->effect == ChanceBlow) return Wound(AsText(Damage));
	return IsHeal(skill->effect) ? Cure("+" + AsText(std::abs(Damage))) : "";
}

std::string SkillTexts::GetBuffDamageHint(int SkillID, float Damage) {
	const Skill *skill = Skill::Find(SkillID);
	if (!skill) return "";
	// The name is shown for month cards only, except that SevereWound, when it is no healing,
	// carries it regardless.
	bool heals = IsHeal(skill->effect) || skill->effect == LifeSteal, isNamed = skill->IsOfMonthCard();
	std::string name = skill->Name() + DescFormat::GetDesc("## ");
	// A healing is noted as negative damage, and its line has a sign of its own.
	if (heals || skill->effect == SevereWound)
		return Cure((isNamed || !heals ? name : "") + "+" + AsText(std::abs(Damage)));
	if (IsHurt(skill->effect)) return Wound((isNamed ? name : "") + AsText(Damage));
	// These two show the bare damage without a name, even for a month card.
	return IsOneOf(skill->effect, {Guard, Sheltered}) ? Wound(AsText(Damage)) : "";
}

std::string SkillTexts::GetTalismanDamageHint(int ID, float Damage) {
	// Only this one talisman has a hint. The amount is shown with its sign as given, so unlike the
	// healing of skills it must come in as a positive number.
	auto *talisman = ID == TalismanModule::HealerTalisman ? CSV::talisman_def::Find(ID) : nullptr;
	return talisman ? Cure(DescFormat::GetDesc(talisman->trigger_tips()) + " +" + AsText(Damage)) : "";
}

std::string SkillTexts::InPlayersLanguage(std::string recorded) {
	// Recorded texts hold these three words in Chinese, whatever language is being played; each
	// one found is exchanged for the current wording.
	for (auto [word, id] : {std::pair{"暴击", CriticalHit}, {"普攻", PlainHit}, {"反伤", Reflected}})
		if (recorded.find(word) != recorded.npos) recorded = Replace(std::move(recorded), word, Word(id));
	return recorded;
}
