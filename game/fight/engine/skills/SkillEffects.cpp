/*
 * Works out what effects do, from a Cast that joins a skill with its source, target, base amount
 * and factor. Amounts come mostly from the skill's parameters and the levels of both units, and
 * Share then takes them as percentages or as they are. The handlers of healing and damage change
 * the target through HitPoints and add to the statistics, so calling one is not a mere
 * calculation. Those for hits and attributes mainly return a number for the caller to use.
 * Assimilation gives its result as a value that ImposedValue stores in a buff or passive effect,
 * except for hit points, which are set on the spot.
 */
#include "game/fight/engine/skills/SkillEffects.h"

#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/attacks/HitPoints.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>
#include <cmath>

using namespace Effects;

namespace {

float Level(const FightUnit &unit) { return float(unit.UnitLv); }
float Attribute(FightUnit &unit, int id) { return FightAttributes::GetUnitAttrib(ThisFight::Data(), unit, id); }
float BaseAttribute(FightUnit &unit, int id) { return FightAttributes::GetUnitBaseAttrib(ThisFight::Data(), unit, id); }
float Formula(const Cast &cast, float base, int type = Beneficial) {
	return SkillEffects::AttribAddFormula(cast.skill, cast.source.UnitLv, cast.target.UnitLv, base, type);
}
/// So many percent of the base for a skill with is_percent, else the value itself.
float Share(const Skill &skill, float value, float base) { return skill.percent ? value * base * 0.01f : value; }
void RebuildGrids() { NewFightUnitCode::InitMatrices(ThisFight::Data()); }

} // namespace

// The target's level adds for a beneficial type and takes away for a harmful one. With parameters
// 10, 0.5 and 0.2 and levels 40 and 50, harmful gives 10 + 20 - 10 = 20 and beneficial 40; in
// percent of a base of 300 that is 60 and 120.
float SkillEffects::AttribAddFormula(const Skill &skill, int AttLv, int DefendLv, float BaseNum, int type) {
	float byTarget = skill.P(2) * float(DefendLv);
	return Share(skill, skill.P(0) + skill.P(1) * float(AttLv) + (type == Harmful ? -byTarget : byTarget), BaseNum);
}

// Attributes

static void LayShield(const Cast &cast) {
	constexpr int WholeFight = 100;
	const Skill &skill = cast.skill;
	auto &shields = cast.target.ShieldDatas;
	// A shield from the same skill is overwritten, not added to; one from another skill stands
	// beside it.
	auto old = std::ranges::find(shields, skill.id, &ShieldData::SourceSkillID);
	// A duration of -1 stands for 100 rounds. Two rounds from round 3 end in round 5, but with a
	// trigger_still_time other than 0 the duration is itself the last round.
	int round = ThisFight::Round(), rounds = skill.duration == -1 ? WholeFight : skill.duration;
	// The values begin at P(1), since P(0) holds the attribute id that led here. A result of 15 on
	// 2000 hit points left, with a factor of 1, makes a shield of 300.
	float percent = skill.P(1) + skill.P(2) * Level(cast.source) + skill.P(3) * Level(cast.target);
	(old == shields.end() ? shields.emplace_back()
	                      : *old) = {.SourceSkillID = skill.id,
	                                 .StartRound = round,
	                                 .fightTimes = ThisFight::Data().NumberOfActions,
	                                 .EndRound = skill.row->trigger_still_time() != 0 ? skill.duration : round + rounds,
	                                 .ShieldNum = cast.target.HpLeft() * percent * cast.factor * 0.01f};
}

float SkillEffects::EffectType_1And2_1(const Cast &cast, int AttribID, int type) {
	const Skill &skill = cast.skill;
	if (skill.effect == Raise && AttribID == Attributes::AsShield) {
		LayShield(cast);
		// Just a sign that the shield was laid, not a change of an attribute.
		return 1;
	}
	// The sign works twice for a harmful skill: inside, the target's level lessens the size, and
	// outside, the whole becomes a loss. A size of 20 percent on a base of 300 returns -60.
	float sign = type == Harmful ? -1 : 1;
	float value = (skill.P(1) + skill.P(2) * Level(cast.source) + sign * skill.P(3) * Level(cast.target)) * cast.factor;
	return sign * Share(skill, value, BaseAttribute(cast.target, AttribID));
}

// Gives 2 as soon as HaveColumnNumAtFirst counts anything, and otherwise the answer of
// ColumnIsHaveOtherUnit, of which EffectType_10102 rewards 1 alone.
static int DragonsState(const NewFightData &fight, const FightMatrix &matrix, const FightUnit &unit) {
	if (NewFightUnitCode::HaveColumnNumAtFirst(matrix, unit.ColumnNum) > 0) return 2;
	return NewFightUnitCode::ColumnIsHaveOtherUnit(matrix, unit.ColumnNum,
	                                               NewFightUnitCode::GetUnitMatrixCode(fight, unit));
}

int SkillEffects::UnitDragonsState(const NewFightData &UnitFightData, const FightUnit &AttUnitInfo) {
	return DragonsState(UnitFightData, UnitFightData.Matrix(AttUnitInfo.UnitType != UnitTypes::Monster), AttUnitInfo);
}

float SkillEffects::EffectType_10102(FightUnit &unit, const Skill &skill, int AttribID) {
	using namespace Attributes;
	constexpr float LargestLoss = -80;
	float bonus = 0, malus = 0;
	// Parameters come in pairs of an attribute and a percentage; a last one without a partner is
	// passed over. A positive percentage is the bonus, any other the malus, and a later pair of
	// the same sign wins.
	for (size_t i = 0; i + 1 < skill.parameters.size(); i += 2) {
		int key = skill.Whole(i);
		if (key == AttribID || (key == AllAttacks && IsAttack(AttribID)) || (key == AllDefences && IsDefence(AttribID)))
			(skill.P(i + 1) > 0 ? bonus : malus) = skill.P(i + 1);
	}
	const NewFightData &fight = ThisFight::Data();
	const FightMatrix &matrix =
	    fight.Matrix(unit.UnitType != UnitTypes::Monster && unit.UnitType != UnitTypes::OwnPetAsEnemy);
	float base = BaseAttribute(unit, AttribID);
	int before = NewFightUnitCode::HaveColumnNumAtFirst(matrix, unit.ColumnNum);
	if (before == 0) return DragonsState(fight, matrix, unit) == 1 ? base * bonus * 0.01f : 0;
	// Leaves a mark on the unit besides the returned change: a malus of -30 is stored as -0.3, not
	// multiplied by the columns.
	if (malus != 0) unit.DragonsDeleteBaseHpLimit = malus * 0.01f;
	// The malus grows with the count but stops at -80 percent: -30 with a count of 2 gives -60,
	// with 3 it gives -80 instead of -90. A base of 500 then loses 400.
	return base * std::max(malus * float(before), LargestLoss) * 0.01f;
}

float SkillEffects::EffectType_10600(const Cast &cast) {
	constexpr int MostByChance = 4;
	// A P(0) of 0 leaves the size of the change to a roll.
	float change =
	    cast.skill.P(0) != 0 ? Formula(cast, float(cast.target.ViewRange)) : float(1 + ThisFight::Roll(MostByChance));
	return cast.skill.kind == Harmful ? -change : change;
}

// Healing and damage

static bool CanStillBeSaved(const FightUnit &unit) {
	return unit.IsAtTheBrink() && ThisFight::Round() < unit.endangeredData.MaxRoundNum;
}

/// A healing brings a unit back from the brink, and gains by the skill that held it there.
static float WithRescue(const Cast &cast, float heal) {
	EndangeredData &brink = cast.target.endangeredData;
	// Setting MaxRoundNum to this round makes CanStillBeSaved false from here on, so a second
	// healing in the same round does not gain again.
	brink.ReliveRoundNum = brink.MaxRoundNum = ThisFight::Round();
	const Skill *held = Skill::Find(brink.SkillID);
	if (!held) return heal;
	float value = held->P(1) + held->P(2) * float(brink.InitiatorLv);
	// A percentage is taken of the heal itself: 50 percent on a Heal of 200 gains 100 and makes
	// 300.
	float gain = held->percent == 1 ? heal * value / 100 : value;
	return IsOneOf(cast.skill.effect, {Heal, Hurt}) ? heal + gain : gain;
}

static float ModifiedHeal(const Cast &cast, float heal) {
	if (!ThisFight::Data().IsUseServerData && cast.source.IsPlayers())
		if (float percent = TalismanModule::EnhanceHeal(cast.source); percent > 0) heal *= 1 + percent / 100;
	if (CanStillBeSaved(cast.target)) heal = WithRescue(cast, heal);
	// Comes last, so that the frost also works on what the talisman and the rescue have added.
	if (const PassiveEffectsData *frozen = FirstPassive(cast.target, {Freeze}))
		if (const Skill *frost = Skill::Find(frozen->SkillID))
			heal = frost->percent == 1 ? heal * frost->P(0) / 100 : heal - frost->P(0);
	return heal;
}

/// Flat damage grows with the attack of its source, by at most so many times that.
static float HpAmount(const Cast &cast, float base, float mostTimesAttack) {
	const Skill &skill = cast.skill;
	if (skill.percent || !IsHurt(skill.effect)) return Formula(cast, base, skill.kind);
	// Levels set how many times the attack is added, between 0 and the limit. With P(0) = 50, P(1)
	// = 0.05, P(2) = 0.02 and levels 40 and 50 that is 2 - 1 = 1 time; an attack of 300 gives 350
	// damage.
	float times = std::clamp(skill.P(1) * Level(cast.source) - skill.P(2) * Level(cast.target), 0.0f, mostTimesAttack);
	return skill.P(0) + times * Attribute(cast.source, Attributes::AllAttacks);
}

/// For the report of the fight.
static void CountDamage(const Cast &cast, float damage) {
	AddWhole(cast.source.fightStatistic.DSP, damage);
	AddWhole(cast.target.fightStatistic.TakeDamage, damage);
}

static float ChangeHp(const Cast &cast, float amount, bool isNoted) {
	FightUnit &target = cast.target;
	bool heals = cast.skill.kind == Beneficial;
	// ChangeDamage counts damage as positive and healing as negative. The minus in front turns its
	// answer into a gain, so from here on a loss is below 0.
	float gain =
	    -HitPoints::ChangeDamage(cast.source, target, cast.skill, cast.skill.kind == Harmful ? amount : -amount);
	if (heals)
		gain = ModifiedHeal(cast, gain);
	else if (CanStillBeSaved(target))
		gain = 0;
	float damage = HitPoints::DeleteUnitHp(target, -gain);
	// Keeps Damage between 0 and MaxHp, so that neither surplus healing nor surplus damage is
	// carried on into later changes.
	target.Damage = std::max(std::min(target.Damage, float(target.MaxHp)), 0.0f);
	HitPoints::AskHealer(target);
	if (isNoted) ThisFight::NoteUse(target, cast.skill.id, damage);
	if (heals)
		AddWhole(cast.source.fightStatistic.Treat, std::abs(damage));
	else
		CountDamage(cast, damage);
	RebuildGrids();
	return damage;
}

float SkillEffects::EffectID_10200_20200(const Cast &cast) {
	return ChangeHp(cast, HpAmount(cast, float(cast.target.MaxHp), 2) * cast.factor,
	                cast.skill.overlay == Skill::LaysBuff || cast.skill.IsOfMonthCard());
}

float SkillEffects::EffectType_10201_20201(const Cast &cast) {
	// Unlike the handler above, this takes Hp as its base, limits flat damage to one times the
	// attack and leaves cast.factor out.
	return ChangeHp(cast, HpAmount(cast, float(cast.target.Hp), 1), cast.skill.overlay == Skill::LaysBuff);
}

float SkillEffects::EffectType_10300(const Cast &cast) {
	FightUnit &target = cast.target;
	float heal = Formula(cast, float(target.MaxHp));
	// Damage beyond MaxHp is cut off first, or it would eat up the healing: with MaxHp 1000,
	// Damage 1300 and a heal of 300 the unit would still have nothing left.
	target.Damage = std::min(target.Damage, float(target.MaxHp));
	HitPoints::DeleteUnitHp(target, -std::ceil(heal));
	HitPoints::AskHealer(target);
	RebuildGrids();
	AddWhole(cast.source.fightStatistic.Treat, std::ceil(heal));
	return heal;
}

// The full revival: on top of the healing it strips the buffs and gives back the abilities to
// attack, use skills and look. A Revive that works as a buff goes to EffectType_10300 directly and
// leaves these alone.
float SkillEffects::Resurrect(const Cast &cast) {
	float heal = std::ceil(EffectType_10300(cast));
	cast.target.BuffList.clear();
	cast.target.IsCanAtt = cast.target.IsCanUseSkill = cast.target.IsCanLook = true;
	return heal;
}

// Makes the guard pay its share and returns what is left of the hit: 30 percent of 200 costs the
// guard 60 and leaves 140. What counts is the loss that DeleteUnitHp reports, so a part that the
// guard did not lose stays in the hit.
float SkillEffects::EffectType_10400(const Skill &skill, FightUnit &guard, float BaseNum) {
	float value = skill.P(0) + skill.P(1) * Level(guard), share = skill.percent == 1 ? value * BaseNum * 0.01f : value;
	float taken = HitPoints::DeleteUnitHp(guard, HitPoints::ChangeDamage(guard, guard, skill, share));
	if (skill.effect == Effects::Sheltered)
		TalismanModule::Healer(guard);
	else
		HitPoints::AskHealer(guard);
	ThisFight::NoteUse(guard, skill.id, taken);
	AddWhole(guard.fightStatistic.TakeDamage, taken);
	return BaseNum - taken;
}

float SkillEffects::EffectType_10700(const Cast &cast) {
	// The share goes in as negative damage and comes back as a positive heal: 25 percent of a hit
	// of 400 passes -100 and, if nothing changes it, heals 100.
	float heal = -HitPoints::ChangeDamage(cast.source, cast.target, cast.skill, -Formula(cast, cast.base));
	bool healed = HitPoints::DeleteUnitHp(cast.target, -heal) != 0;
	HitPoints::AskHealer(cast.target);
	// Without a change of hit points there is neither a note nor an entry in the statistics,
	// though the heal is still returned.
	if (healed) {
		ThisFight::NoteUse(cast.target, cast.skill.id, heal);
		AddWhole(cast.target.fightStatistic.Treat, heal);
	}
	return heal;
}

float SkillEffects::EffectType_11310(const Cast &cast) {
	FightUnit &target = cast.target;
	// Read before anything changes, as this is the loss to report when the chance fails and the
	// target drops to nothing. When it succeeds, P(1) percent of MaxHp is lost instead.
	float damage = target.HpLeft();
	if (ThisFight::Chance(cast.skill.P(0))) {
		damage = cast.skill.P(1) * float(target.MaxHp) * 0.01f;
		HitPoints::DeleteUnitHp(target, damage);
		target.Damage = std::min(target.Damage, float(target.MaxHp));
	} else {
		target.Damage = float(target.MaxHp);
	}
	CountDamage(cast, damage);
	RebuildGrids();
	return damage;
}

// What works on the damage of a hit

float SkillEffects::EffectType_10500(const Cast &cast) {
	const Skill &skill = cast.skill;
	// The values of these effects start at different places, hence first. Resist begins at P(2),
	// because P(0) and P(1) name what it resists.
	auto value = [&](size_t first, float sourceSign) {
		return (skill.P(first) + sourceSign * skill.P(first + 1) * Level(cast.source) -
		        skill.P(first + 2) * Level(cast.target)) *
		       cast.factor;
	};
	ThisFight::NoteUse(cast.target, skill.id);
	switch (skill.effect) {
	case Soften: return Share(skill, value(0, -1), cast.base);
	case Expose: return Share(skill, value(0, 1), cast.base);
	case Resist: return Share(skill, value(2, 1), cast.base);
	// Reduce returns what is left of the hit, not the part taken off, and at least 0. A value of
	// 30 on a hit of 200 leaves 70 percent, which is 140, or 170 when it is flat.
	default: return Share(skill, std::max((skill.percent ? 100 : cast.base) - value(1, 1), 0.0f), cast.base);
	}
}

float SkillEffects::EffectID_10800(const Cast &cast) {
	float damage = Formula(cast, Attribute(cast.source, Attributes::AllAttacks));
	// The factor counts for Pierce; TrueDamage passes it by.
	if (cast.skill.effect == Pierce) damage *= cast.factor;
	ThisFight::NoteUse(cast.target, cast.skill.id, damage);
	return damage;
}

float SkillEffects::EffectID_10802(const Cast &cast) {
	return Formula(cast, Attribute(cast.target, Attributes::AllDefences));
}

float SkillEffects::EffectID_11100(const Cast &cast) {
	// The levels trade places, since the target is the one that strikes back: its level raises the
	// reflected part, and the source's lowers it.
	return AttribAddFormula(cast.skill, cast.target.UnitLv, cast.source.UnitLv, cast.base, Harmful) * cast.factor;
}

float SkillEffects::EffectType_20800And20801(const Cast &cast) {
	const Skill &skill = cast.skill;
	// P(0) to P(2) tell SkillDispatch::Weakened which effects are meant, so the amount starts at
	// P(3).
	return Share(skill, skill.P(3) + skill.P(4) * Level(cast.source) - skill.P(5) * Level(cast.target), cast.base);
}

bool SkillEffects::EffectType_2_3(const Cast &cast) {
	// The harmful form lets the target's level lower the chance: 40 + 0.5 * 40 - 0.4 * 50 = 40.
	if (!ThisFight::Chance(Formula(cast, 0, Harmful))) return false;
	ThisFight::NoteUse(cast.target, cast.skill.id);
	return true;
}

// Assimilation

static float Measure(FightUnit &unit, int id) { return id == Attributes::HpLeft ? unit.HpLeft() : Attribute(unit, id); }
static bool SourceHasMore(const Cast &cast, int id) { return Measure(cast.source, id) > Measure(cast.target, id); }

/// The share of the source's value that the parameters from `first` on give. Hit points are set, and give 0.
static float Assimilated(const Cast &cast, int id, size_t first) {
	// The source's level lowers the share, down to 0 at most: 60 - 0.5 * 40 = 40 percent, which of
	// a source's 500 gives 200.
	float percent = std::max(cast.skill.P(first) - cast.skill.P(first + 1) * Level(cast.source), 0.0f);
	float value = percent * Measure(cast.source, id) / 100;
	if (id != Attributes::HpLeft) return value;
	// Hit points are set by way of Damage: to leave 200 of a MaxHp of 1000 it becomes 800. A value
	// above MaxHp means no damage at all.
	cast.target.Damage = std::max(float(cast.target.MaxHp) - value, 0.0f);
	return 0;
}

/// With p3 the skill never does its target a favour.
static bool WouldRaise(const Cast &cast, int id) { return cast.skill.P(3) == 1 && SourceHasMore(cast, id); }

void SkillEffects::EffectID_21100(const Cast &cast) {
	using Attributes::HpLeft;
	// This overload deals with hit points alone, and sets them now; the one below deals with the
	// other attributes.
	if (cast.skill.Whole(0) == HpLeft && !WouldRaise(cast, HpLeft)) Assimilated(cast, HpLeft, 1);
}

float SkillEffects::EffectID_21100(const Cast &cast, int AttribID) {
	// The answer -1 means that nothing is imposed on this attribute.
	if (cast.skill.Whole(0) != AttribID || AttribID == Attributes::HpLeft || WouldRaise(cast, AttribID)) return -1;
	return Assimilated(cast, AttribID, 1);
}

float SkillEffects::EffectID_21101(const Cast &cast, int AttribID) {
	// P(0) is the attribute that is compared and P(1) the one that is changed, so the share starts
	// at P(2). Equal values do not count as more, and so let the skill work.
	int compared = cast.skill.Whole(0);
	if (cast.skill.Whole(1) != AttribID) return -1;
	if (SourceHasMore(cast, compared)) return compared == Attributes::HpLeft ? 0 : -1;
	return Assimilated(cast, AttribID, 2);
}

int SkillEffects::ImposedValue(const Cast &cast) {
	if (cast.skill.effect == Assimilate) return Truncate(EffectID_21100(cast, cast.skill.Whole(0)));
	if (cast.skill.effect == AssimilateIfWeaker) return Truncate(EffectID_21101(cast, cast.skill.Whole(1)));
	return -1;
}

// Buffs and passive effects

void SkillEffects::EffectID_30300(const Cast &cast) {
	auto &buffs = cast.target.BuffList;
	int removed = 0;
	for (auto buff = buffs.begin(); buff != buffs.end();) {
		int id = (*buff)->ID;
		// P(0) is the most that may be removed, and the ids follow it.
		if (std::ranges::count(cast.skill.parameters, id, Truncate) == 0) {
			++buff;
			continue;
		}
		cast.target.UseBuffDic.Add(cast.skill.id, id);
		buff = buffs.erase(buff);
		// Counted after each removal: with P(0) = 2 the third listed buff stays.
		if (float(++removed) >= cast.skill.P(0)) break;
	}
}

void SkillEffects::AddPassiveEffects(const Cast &cast) {
	const Skill &skill = cast.skill;
	// The value is worked out once, as the effect is laid, so later changes of the source do not
	// move it.
	int round = ThisFight::Round(), imposed = ImposedValue(cast);
	// EndRound counts from the current round: a duration of 1 laid in round 3 ends in 4, or in 5
	// for Sink and Collapse with their extra round.
	cast.target.passiveEffectsDatas.push_back({.SkillID = skill.id,
	                                           .EffectID = skill.effect,
	                                           .AttTarget = ThisFight::Code(cast.source),
	                                           .StartRound = round,
	                                           .StartActivityTimes = ThisFight::Data().NumberOfActions,
	                                           .EndRound = round + skill.duration + GraceRounds(skill.effect),
	                                           .CalculationResult = imposed});
}
