/*
 * Decides whether an effect reaches its target, and by which handler. SkillEffect serves a skill
 * in use: it asks for resistance, then either lays a buff through AddBuff or applies the effect at
 * once. BuffEffect serves a buff already laid and finds its skill and units again from the ids it
 * carries. Both share CommonEffect for what works alike and pass the amount through Finished,
 * which may call Weakened. AddBuff checks in a fixed order whether a buff may lie: replacement
 * first, then the limit, the duration and the talisman.
 */
#include "game/fight/engine/skills/SkillDispatch.h"

#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/Sources.h"
#include "tables/group_skill_effect_def.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>

using namespace Effects;

// Resistance

static bool Resists(const Skill &resistance, const FightUnit &source, const FightUnit &target, int effect) {
	auto *row = resistance.effect == Resist ? CSV::group_skill_effect_def::Find(effect) : nullptr;
	// A resistance names the type and type_para that it wards off in P(0) and P(1). They are
	// compared before the chance, so that other effects cost no roll.
	if (!row || resistance.P(0) != float(row->type()) || resistance.P(1) != float(row->type_para())) return false;
	return ThisFight::Chance(resistance.P(2) + resistance.P(3) * float(source.UnitLv) -
	                         resistance.P(4) * float(target.UnitLv));
}

bool SkillDispatch::TargetIsCanAtt(FightUnit &Att, FightUnit &Target, int EffectType) {
	if (!UnitSkills::HasSkillSet(Target)) return true;
	for (auto [skill, factor] : UnitSkills::OwnSkills(Target))
		if (Resists(*skill, Att, Target, EffectType)) return false;
	// ForPassives cannot be left early, so this flag keeps later resistances from rolling and from
	// adding a second hint once one has worked.
	bool resisted = false;
	ForPassives(Target, {Resist}, [&](auto &, const Skill &skill) {
		if (resisted || !Resists(skill, Att, Target, EffectType)) return;
		resisted = true;
		ThisFight::NoteHint(Target, skill.Name());
	});
	return !resisted;
}

// Applying

/// The effects that work alike at once and as a buff; nothing for the others.
static std::optional<float> CommonEffect(const Cast &cast) {
	using Do = SkillEffects;
	// An empty answer differs from 0: it sends the caller on to its own cases, while 0 means that
	// the effect has been dealt with.
	switch (cast.skill.effect) {
	case Raise:
	case Lower: return Do::EffectType_1And2_1(cast, cast.skill.Whole(0), cast.skill.kind);
	case Heal:
	case Hurt: return Do::EffectID_10200_20200(cast);
	case HealByHp:
	case HurtByHp: return Do::EffectType_10201_20201(cast);
	// EffectType_10400 wants the unit that takes the share: the target of a Guard, but the source
	// of a Sheltered.
	case Guard: return Do::EffectType_10400(cast.skill, cast.target, cast.base);
	case Sheltered: return Do::EffectType_10400(cast.skill, cast.source, cast.base);
	case Soften:
	case Reduce:
	case Resist:
	case Expose: return Do::EffectType_10500(cast);
	case FarSight:
	case Blind: return Do::EffectType_10600(cast);
	case Pierce:
	case TrueDamage: return Do::EffectID_10800(cast);
	case DefenceToDamage: return Do::EffectID_10802(cast);
	case Reflect: return Do::EffectID_11100(cast);
	case ChanceBlow: return Do::EffectType_11310(cast);
	case RemoveListed: Do::EffectID_30300(cast); return 0.0f;
	// The answer 0 keeps purifications out of the default case of EffectAtOnce, which would record
	// them as passive effects.
	case Cleanse:
	case Dispel: return 0.0f;
	default: return std::nullopt;
	}
}

static float EffectAtOnce(const Cast &cast) {
	if (auto amount = CommonEffect(cast)) return *amount;
	switch (cast.skill.effect) {
	case Revive: return SkillEffects::Resurrect(cast);
	// Used at once, the skill heals its own user, so the source also stands in as the target. As a
	// buff, in EffectOfBuff, it heals the buff's target.
	case LifeSteal: return SkillEffects::EffectType_10700({cast.skill, cast.source, cast.source, cast.base});
	case Assimilate: SkillEffects::EffectID_21100(cast); return 0;
	case AssimilateIfWeaker: SkillEffects::EffectID_21101(cast, Attributes::HpLeft); return 0;
	default: SkillEffects::AddPassiveEffects(cast); return 0;
	}
}

static float EffectOfBuff(const Cast &cast) {
	switch (cast.skill.effect) {
	case Revive: return SkillEffects::EffectType_10300(cast);
	case LifeSteal: return SkillEffects::EffectType_10700(cast);
	case WeakenTaken:
	case WeakenGiven: return SkillEffects::EffectType_20800And20801(cast);
	default: return CommonEffect(cast).value_or(0);
	}
}

/// Changes of hit points have been weakened on their way, and nothing weakens a weakening.
static float Finished(const Cast &cast, float amount) {
	bool asItIs = IsOneOf(cast.skill.effect,
	                      {Heal, HealByHp, Guard, Sheltered, LifeSteal, Hurt, HurtByHp, WeakenTaken, WeakenGiven});
	return asItIs ? amount : SkillDispatch::Weakened(cast.skill, cast.source, cast.target, amount);
}

float SkillDispatch::SkillEffect(const Skill &skill, FightUnit &AttUnit, FightUnit &DefendUnit, float BaseDamage,
                                 float para) {
	// A resisted skill gives 0, and so does one that merely lays its buff, so a caller cannot read
	// failure from a 0.
	if (!TargetIsCanAtt(AttUnit, DefendUnit, skill.effect)) return 0;
	if (skill.overlay == Skill::LaysBuff) {
		AddBuff(AttUnit, DefendUnit, skill.id, ThisFight::Round(), true, para);
		return 0;
	}
	Cast cast{skill, AttUnit, DefendUnit, BaseDamage, para};
	return Finished(cast, EffectAtOnce(cast));
}

float SkillDispatch::BuffEffect(const NewFightBuffInfo &buffInfo, float BaseDamage) {
	const Skill *skill = Skill::Find(buffInfo.ID);
	FightUnit *source = ThisFight::Unit(buffInfo.AttCode), *target = ThisFight::Unit(buffInfo.DefendCode);
	// Resistance is asked for again each time the buff works, not just when it is laid.
	if (!skill || !source || !target || !TargetIsCanAtt(*source, *target, skill->effect)) return 0;
	Cast cast{*skill, *source, *target, BaseDamage, buffInfo.Para};
	// Stacks multiply before Finished weakens the total: a raise of 50 with StackNum 3 counts as
	// 150. A StackNum below 1 counts as one.
	float stacks = IsOneOf(skill->effect, {Raise, Lower}) ? float(std::max(buffInfo.StackNum, 1)) : 1;
	return Finished(cast, EffectOfBuff(cast) * stacks);
}

float SkillDispatch::Weakened(const Skill &skill, FightUnit &source, FightUnit &target, float amount) {
	auto weakenBy = [&](const FightUnit &unit, int effect) {
		auto buff = FirstBuff(unit, effect);
		if (!buff) return;
		const Skill &weakening = *Skill::Find(buff->ID);
		// With P(2) at 0 the weakening goes by kind, P(0) and P(1) against type and type_para of
		// the effect. Otherwise P(2) is the id of one effect, such as 10500 for Soften.
		bool byKind =
		    weakening.P(2) == 0 && weakening.P(0) == float(skill.kind) && weakening.P(1) == float(skill.subKind);
		if (byKind || weakening.P(2) == float(skill.effect)) amount -= BuffEffect(*buff, WholePart(amount));
	};
	// The target's weakening works on what the source's has left: with 10 percent each, 200
	// becomes 180 and then 162, not 160.
	weakenBy(source, WeakenGiven);
	weakenBy(target, WeakenTaken);
	return amount;
}

// Laying buffs

/// Takes away the buff that a new one replaces. False when the new one is not to be laid: it is the weaker, or has
/// become a further stack of the old one.
static bool MakeRoom(FightUnit &unit, const Skill &skill) {
	constexpr size_t Stacks = 4, Delay = 3; // places in effect_para
	auto sameSkill = [&] {
		return FindBuff(unit, {skill.effect}, [&](auto &buff, auto &) { return buff.ID == skill.id; });
	};
	std::shared_ptr<NewFightBuffInfo> old;
	// Of these effects a unit keeps one buff each, that with the larger P(0): a new 20 is refused
	// beside an old 30, while a new 30 replaces it.
	if (IsOneOf(skill.effect, {Reach, Brink, Expose})) {
		if (skill.effect == Brink && unit.endangeredData.IsActivate) return false;
		old = FirstBuff(unit, skill.effect);
		if (old && Skill::Find(old->ID)->P(0) > skill.P(0)) return false;
	} else if (skill.effect == Raise && skill.P(Stacks) == 1) {
		// Not found means that this is the first stack, which is laid like any buff. Later ones
		// just raise StackNum, so the rounds and the strength of the first stay in force.
		auto stacked = std::ranges::find(unit.BuffList, sameSkill());
		if (stacked == unit.BuffList.end()) return true;
		*stacked = std::make_shared<NewFightBuffInfo>(**stacked); // records keep it as it was
		(*stacked)->StackNum++;
		return false;
	} else if (skill.effect == Raise) {
		// A raise that does not stack drives out the unit's first Raise, even one from another
		// skill.
		old = FirstBuff(unit, Raise);
	} else if (!IsHurt(skill.effect) || skill.parameters.size() <= Delay) {
		// A Hurt or HurtByHp with four or more parameters skips this, leaves old null, and so lies
		// beside earlier buffs of the same skill.
		old = sameSkill();
	}
	std::erase(unit.BuffList, old);
	return true;
}

/// Nothing when its last round is over.
static std::optional<int> Duration(const Skill &skill, int round) {
	constexpr int ForRounds = 0, UntilRound = 1, WholeFight = 1000;
	switch (skill.row->trigger_still_time()) {
	case ForRounds: return skill.duration < 1 ? WholeFight : skill.duration;
	// The current round counts too: until round 5, laid in round 3, makes 5 - 3 + 1 = 3 rounds.
	case UntilRound: return skill.duration < round ? std::nullopt : std::optional(skill.duration - round + 1);
	default: return 0;
	}
}

std::shared_ptr<NewFightBuffInfo> SkillDispatch::CreateSideBuff(const Skill &skill, int Round) {
	return std::make_shared<NewFightBuffInfo>(NewFightBuffInfo{
	    .ID = skill.id, .EffectID = skill.effect, .type = skill.kind, .AddRound = Round, .ContinueRound = -1});
}

std::shared_ptr<NewFightBuffInfo> SkillDispatch::CreateBuff(const FightUnit &AttUnit, const FightUnit &DefendUnit,
                                                            int SkillID, int Round) {
	const Skill *skill = Skill::Find(SkillID);
	if (!skill) return nullptr;
	auto buff = CreateSideBuff(*skill, Round);
	// The record is made even when the last round is over, then with -1; AddBuff asks Duration
	// again to keep it off the unit.
	buff->ContinueRound = Duration(*skill, Round).value_or(-1);
	buff->AttCode = ThisFight::Code(AttUnit);
	buff->DefendCode = ThisFight::Code(DefendUnit);
	return buff;
}

void SkillDispatch::AddBuff(FightUnit &AttUnit, FightUnit &DefendUnit, int SkillID, int Round, bool isCountProcess,
                            float para) {
	constexpr int MostOfAKind = 3;
	const Skill *skill = Skill::Find(SkillID);
	if (!skill || IsPurification(skill->effect)) return;
	Cast cast{*skill, AttUnit, DefendUnit};
	// Done ahead of the checks below, so that a Taunt or Freeze takes hold even where its buff
	// finds no place.
	if (isCountProcess && IsOneOf(skill->effect, {Taunt, Freeze})) SkillEffects::AddPassiveEffects(cast);
	// Room is made before the count, so a unit with three buffs of a kind can still have one of
	// them replaced.
	if (!MakeRoom(DefendUnit, *skill)) return;
	if (std::ranges::count(DefendUnit.BuffList, skill->kind, &NewFightBuffInfo::type) >= MostOfAKind) return;

	auto buff = CreateBuff(AttUnit, DefendUnit, SkillID, Round);
	buff->Para = para;
	// This can do more than compute: an AssimilateIfWeaker whose P(1) is HpLeft sets the target's
	// hit points in here, whether or not the buff is then laid.
	buff->CalculationResult = SkillEffects::ImposedValue(cast);
	if (!Duration(*skill, Round) || ThisFight::Data().IsUseServerData) return;
	bool mayBeWardedOff = isCountProcess && DefendUnit.IsPlayers() && IsOneOf(skill->effect, {Disarm, Silence});
	// Asked last, so that the talisman is called on just for a buff that would otherwise be laid.
	if (mayBeWardedOff && TalismanModule::GuardianIsTrigger(DefendUnit)) return;
	DefendUnit.BuffList.push_back(std::move(buff));
}

Records<NewFightBuffInfo> SkillDispatch::GetBuffNumForType(const FightUnit &DefendUnit, int type) {
	Records<NewFightBuffInfo> buffs;
	// The type comes from the row of the effect, not from the buff's own field; a buff whose
	// effect has no row is left out.
	for (const auto &buff : DefendUnit.BuffList)
		if (auto *effect = CSV::group_skill_effect_def::Find(buff->EffectID); effect && effect->type() == type)
			buffs.push_back(buff);
	return buffs;
}
