/*
 * Turns a raw amount into what a unit finally loses or regains. ChangeDamage passes a skill's
 * amount through the reductions and lets the target throw a part back; DeleteUnitHp is a separate,
 * later step that applies caps, shields and severe wounds and books the rest. The loss is kept in
 * unit.Damage, which healing, a negative number, shrinks again. The order counts, since
 * reflection, caps and shields see only what the reductions have left. Reflected damage goes
 * straight to DeleteUnitHp, so it is not reflected once more.
 */
#include "game/fight/engine/attacks/HitPoints.h"

#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/Sources.h"

using namespace Effects;

/// Uses up shields. True when one has taken all that was left of the damage.
static bool Absorb(FightUnit &unit, float &damage) {
	// The step of the loop erases the front shield, so `continue` also removes an expired or empty
	// one. With a damage of 100 and shields of 30 and 80, the first goes and leaves 70; the second
	// stays with 10 and stops the hit. A shield exactly as large as the damage is erased, and a
	// damage of 0 goes on.
	for (auto &shields = unit.ShieldDatas; !shields.empty(); shields.erase(shields.begin())) {
		ShieldData &shield = shields.front();
		if (ThisFight::Round() >= shield.EndRound || shield.ShieldNum <= 0) continue;
		if (shield.ShieldNum > damage) {
			shield.ShieldNum = shield.ShieldNum - damage;
			return true;
		}
		damage -= shield.ShieldNum;
	}
	return false;
}

float HitPoints::DeleteUnitHp(FightUnit &unit, float num) {
	if (num > 0) {
		// Caps come before shields, so a shield loses no more than the capped amount.
		num = Invulnerability(unit, num);
		if (Absorb(unit, num)) return num;
	} else if (FieryAcidFog(unit, -num)) {
		num = 0;
	}
	// Healing is not limited here, so Damage can fall below zero; code that reads it as lost hit
	// points must allow for that.
	unit.Damage += num;
	if (num > 0) unit.TotalDamage += num;
	return num;
}

float HitPoints::Invulnerability(FightUnit &unit, float BaseDamage) {
	// Each cap sees the result of the one before, so the lowest one decides, whatever the order of
	// the sources.
	float damage = WholePart(BaseDamage);
	auto cap = [&](const Skill &skill) { damage = EffectType_10503(unit, skill, damage); };
	ForBuffs(unit, {DamageCap}, [&](auto &, const Skill &skill) { cap(skill); });
	ForPassives(unit, {DamageCap}, [&](auto &, const Skill &skill) {
		cap(skill);
		ThisFight::NoteHint(unit, skill.Name());
	});
	ForAlwaysOn(unit, DamageCap, [&](const Skill &skill, float) { cap(skill); });
	return damage;
}

float HitPoints::EffectType_10503(const FightUnit &unit, const Skill &skill, float BaseDamage) {
	// With p0 30, p1 0.1 and level 50 this gives 0.25; when percent is 1, a unit with 1000 highest
	// hit points loses at most 250.
	float most = (skill.P(0) - skill.P(1) * float(unit.UnitLv)) / 100;
	if (skill.percent == 1) most *= float(unit.MaxHp);
	return most < BaseDamage ? WholePart(most) : BaseDamage;
}

float HitPoints::EffectType_21200(const FightUnit &source, const Skill &skill) {
	return skill.P(0) + skill.P(1) * float(source.UnitLv);
}

bool HitPoints::FieryAcidFog(FightUnit &unit, float BaseNum) {
	// Wounds do not add up: the last one found sets the share, and passives come after buffs. A
	// share of 30 turns a healing of 200 into 60 kept in SevereWoundHeal. A share below 1 becomes
	// 0 and lets the healing through.
	float kept = 0; // percent
	auto woundBy = [&](int code, const Skill &skill) {
		const FightUnit *source = ThisFight::Unit(code);
		// Without its source, the wound has no level to count with, and p0 alone remains.
		kept = WholePart(source ? EffectType_21200(*source, skill) : skill.P(0));
	};
	ForBuffs(unit, {SevereWound}, [&](auto &buff, const Skill &skill) { woundBy(buff.AttCode, skill); });
	ForPassives(unit, {SevereWound}, [&](auto &passive, const Skill &skill) {
		woundBy(passive.AttTarget, skill);
		if (kept >= 1) ThisFight::NoteHint(unit, skill.Name());
	});
	if (kept > 0) AddWhole(unit.SevereWoundHeal, kept * BaseNum * 0.01f);
	return kept > 0;
}

// AnyAttack covers the kinds declared before Skill, which are True, Critical and Normal, so the
// order of the enum matters here.
static bool Reduces(const Skill &skill, DamageType type) {
	auto named = DamageType(skill.Whole(0));
	if (skill.Whole(0) == 0) return type != DamageType::Heal;
	return named == type || (named == DamageType::AnyAttack && type < DamageType::Skill);
}

float HitPoints::AllDamageWeaken(FightUnit &unit, DamageType type, float BaseDamage) {
	// Sources work in a chain, each on what the one before has left. Reductions from buffs are
	// passed over as soon as one always-on skill has matched, while passives count in either case.
	float damage = WholePart(BaseDamage);
	bool byOwnSkill = false;
	ForAlwaysOn(unit, Reduce, [&](const Skill &skill, float factor) {
		if (!Reduces(skill, type)) return;
		damage = WholePart(SkillDispatch::SkillEffect(skill, unit, unit, damage, factor));
		byOwnSkill = true;
	});
	ForBuffs(unit, {Reduce}, [&](auto &buff, const Skill &skill) {
		if (!byOwnSkill && Reduces(skill, type)) damage = WholePart(SkillDispatch::BuffEffect(buff, damage));
	});
	ForPassives(unit, {Reduce}, [&](auto &, const Skill &skill) {
		if (skill.Whole(0) != 0 && !Reduces(skill, type)) return;
		damage = WholePart(SkillDispatch::SkillEffect(skill, unit, unit, damage));
		ThisFight::NoteHint(unit, skill.Name());
	});
	return damage;
}

// A skill without a fourth parameter reflects only the blows of normal attacks, not skills or true
// damage.
static bool Reflects(const Skill &skill, DamageType type) {
	constexpr size_t Named = 3;
	if (skill.parameters.size() <= Named) return type == DamageType::Critical || type == DamageType::Normal;
	return skill.Whole(Named) == 0 || DamageType(skill.Whole(Named)) == type;
}

// Only reckons and applies nothing. Unlike reductions, each source starts from the same full
// damage, and the results are added.
float HitPoints::AntiInjury(FightUnit &attacker, FightUnit &unit, float BaseDamage, DamageType type) {
	float damage = WholePart(BaseDamage), sum = 0;
	bool byOwnSkill = false;
	ForAlwaysOn(unit, Reflect, [&](const Skill &skill, float factor) {
		if (!Reflects(skill, type)) return;
		sum += WholePart(SkillDispatch::SkillEffect(skill, attacker, unit, damage, factor));
		byOwnSkill = true;
	});
	ForBuffs(unit, {Reflect}, [&](auto &buff, const Skill &skill) {
		if (!byOwnSkill && Reflects(skill, type)) sum += WholePart(SkillDispatch::BuffEffect(buff, damage));
	});
	return sum;
}

static void ReflectSkill(FightUnit &source, FightUnit &target, float amount) {
	// Units of one type do not reflect each other's skills, except monsters.
	if (source.UnitType == target.UnitType && source.UnitType != UnitTypes::Monster) return;
	float reflected = HitPoints::AntiInjury(source, target, amount, DamageType::Skill);
	if (reflected <= 0) return;
	ThisFight::NoteHint(source, Format("<Color=#ab0e0e>{0}(反伤)+</Color>", Truncate(reflected)));
	HitPoints::DeleteUnitHp(source, reflected);
	HitPoints::AskHealer(source);
}

float HitPoints::ChangeDamage(FightUnit &source, FightUnit &target, const Skill &skill, float amount) {
	if (amount < 0) {
		amount = AllDamageWeaken(target, DamageType::Heal, amount);
	} else {
		amount = AllDamageWeaken(target, DamageType::Skill, amount);
		amount = AllDamageWeaken(target, skill.percent ? DamageType::PercentSkill : DamageType::FlatSkill, amount);
	}
	amount = SkillDispatch::Weakened(skill, source, target, amount);
	ThisFight::NoteInjury(target, Injuries::BySkill);
	// Comes last because the target reflects a share of the reduced amount, not of the raw one.
	ReflectSkill(source, target, amount);
	return amount;
}

void HitPoints::AskHealer(FightUnit &unit) {
	if (!ThisFight::Data().IsUseServerData) TalismanModule::Healer(unit);
}
