/*
 * Plays a normal attack against each target in turn and writes it into one record. FightResult
 * rolls to hit and hands a hit to Blow, whose Strike reckons a normal and a true part, applies
 * critical power, reductions and cap, and passes the sum to Deal. Deal changes both units, through
 * the loss, reflection, totems and life steal. GetFightDamage supplies the base figure from
 * attributes, anger and totems. Units change as the blows fall, so a later target meets an
 * attacker already altered by the earlier ones.
 */
#include "game/fight/engine/attacks/NormalAttack.h"

#include "game/app/Words.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"
#include "tables/game_para.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>

using namespace Attributes;

namespace {

constexpr int TrueDamageText = 2309;
constexpr int LargestReduction = 101; // a row of game_para

float Attribute(FightUnit &unit, int id) { return FightAttributes::GetUnitAttrib(ThisFight::Data(), unit, id); }
/// Whether a chance out of 10000 beats a roll from 1 to 9999.
bool Beats(float chance) { return chance > float(1 + ThisFight::Roll(ThisFight::Certain - 1)); }
std::string Described(float damage, const char *kind) { return AsText(Truncate(damage)) + kind; }

/// The five attacks or defences together, with what skills add to their sum.
float Total(FightUnit &unit, int first, int last, int all) {
	float sum = 0;
	for (int id = first; id <= last; id++) sum += Attribute(unit, id);
	return sum + FightAttributes::GetAttribAdd(unit, all);
}

float WithAngerAndTotems(FightUnit &unit, int all, float total) {
	const float *eroded = unit.TotemReduceAttribDic.Find(all);
	// Anger is reckoned from the total before the totems' erosion is taken off, so erosion does
	// not shrink the bonus.
	return total + NormalAttack::AngerAddNum(unit, all, total) - (eroded ? *eroded : 0);
}

/// One blow of a normal attack that has not missed.
class Blow {
public:
	// Keeps references only, so the units and both records must outlive the blow.
	Blow(FightUnit &attacker, FightUnit &target, FightRecord &record, UnitFightRecord &hit)
	    : attacker(attacker), target(target), record(record), hit(hit) {}

	float Strike(int DamagePara) {
		// Pierce is needed first because it moves damage from one part to the other: with an
		// attack of 1000 and a pierce of 200, the normal part starts from 800 and the 200 return
		// as true damage. The floor of 0 keeps a negative pierce from raising the attack.
		float pierced = std::max(DamageModifiers::AddRealDamage(attacker, 0, Effects::Pierce), 0.0f);
		float normal = NormalPart(pierced, DamagePara), real = RealPart(pierced, normal);

		bool critical = NormalAttack::IsCrit(Attribute(attacker, CritChance), Attribute(target, Toughness));
		float power = critical ? Attribute(attacker, CritPower) / 100 : 1;
		DamageType type = critical ? DamageType::Critical : DamageType::Normal;
		// Only the normal part meets the reductions for this type of hit. The true part has had
		// its own in RealPart, before the critical power multiplies it.
		normal = HitPoints::AllDamageWeaken(target, type, normal * power);
		float total = normal + real * power;

		// The cap is applied here as well as in DeleteUnitHp, because the texts and statistics are
		// reckoned from this figure.
		float damage = attacker.NextAttPara * HitPoints::Invulnerability(target, total);
		// The factor is spent by the first blow that lands, so further targets get the usual
		// damage. A miss does not use it up.
		attacker.NextAttPara = 1;
		// Caps and totems work on the sum, so the parts are split again by their share. Parts of
		// 300 and 100 give 0.75; if 200 are dealt, the texts show 150 and 50. A total of 0 would
		// otherwise divide by zero.
		float dealt = Deal(damage, type), share = total > 0 ? normal / total : 0;
		normal = damage * share;
		Describe(dealt * share, dealt * (1 - share), critical && normal > 0);
		// Takes the critical power out again: 300 at a power of 1.5 give 200.
		return power == 0 ? 0 : normal / power;
	}

private:
	float NormalPart(float pierced, int DamagePara) {
		float damage = NormalAttack::GetFightDamage(attacker, target, 1, pierced);
		// Both factors are percents: a strike of 80 with a fission of 50 turns 1000 into 400.
		damage = float(DamagePara) / 100 * damage * (NormalAttack::FissionPara(attacker, target) / 100);
		damage = DamageModifiers::DamageStrengthen(attacker, damage);
		damage = DamageModifiers::DamageWeaken(target, damage);
		// Protectors by buff take their part first, and protecting units share only what is left.
		float left = DamageModifiers::ProtectionUnitBuff(target, damage, record);
		left = DamageModifiers::ProtectionUnit(target, left, record);
		AddWhole(attacker.fightStatistic.DSP, damage - left); // what others have taken for the target
		return std::max(left, 0.0f);
	}

	float RealPart(float pierced, float normal) {
		float real = pierced + DamageModifiers::AddRealDamage(attacker, normal, Effects::TrueDamage);
		// Without true damage no injury is noted, so skills that answer this kind stay silent.
		if (real <= 0) return 0;
		real = HitPoints::AllDamageWeaken(target, DamageType::True, real);
		ThisFight::NoteInjury(target, Injuries::TrueDamage);
		return real;
	}

	/// What the target loses of it.
	float Deal(float damage, DamageType type) {
		NewFightData &fight = ThisFight::Data();
		// Reflection uses the damage before TotemReduceDamage changes it, while everything below
		// counts what is left after that.
		float reflected = HitPoints::AntiInjury(attacker, target, damage, type);
		float dealt = FightTotems::TotemReduceDamage(fight, attacker, damage);
		// The result is not used, so what a shield absorbs still counts as dealt in the
		// statistics, life steal and totem healing.
		HitPoints::DeleteUnitHp(target, dealt);
		FightTotems::TotemRestoreHpByDamage(fight, attacker, dealt);
		FightTotems::TotemReduceAttrib(fight, attacker, target);
		FightTotems::TotemIntensifyAtt(fight, attacker);

		AddWhole(attacker.fightStatistic.DSP, dealt);
		AddWhole(target.fightStatistic.DSP, reflected);
		AddWhole(attacker.fightStatistic.TakeDamage, reflected);
		AddWhole(target.fightStatistic.TakeDamage, dealt);
		if (reflected > 0) {
			hit.AttDesc = Described(reflected, "_反伤");
			HitPoints::DeleteUnitHp(attacker, reflected);
			TalismanModule::Healer(attacker);
		}
		// Life steal comes after the reflected damage and before FightResult tests the attacker
		// for death.
		DamageModifiers::Vampire(attacker, target, dealt);
		TalismanModule::Healer(target);
		return dealt;
	}

	void Describe(float normal, float real, bool critical) {
		if (real > 0)
			hit.SpecialDamageList.push_back(
			    Format("<color=#ab0e0e>{0}{1}</color>", -Truncate(real), Word(TrueDamageText)));
		hit.InjuredDesc = Described(normal, critical ? "_暴击" : "_普攻");
		// Counted for the side that was struck, not for the attacker's. Strike reports a critical
		// hit only if some normal damage is left, so a purely true one is neither counted nor
		// worded as critical.
		if (critical) ThisFight::Data().BeCritTimes(!attacker.IsPlayers())++;
		ThisFight::NoteInjury(target, critical ? Injuries::Critical : Injuries::Hit);
	}

	FightUnit &attacker, &target;
	FightRecord &record;
	UnitFightRecord &hit;
};

} // namespace

std::shared_ptr<FightRecord> NormalAttack::FightProcess(FightUnit &attacker, const FightUnits &targets,
                                                        int DamagePara) {
	NewFightData &fight = ThisFight::Data();
	auto record = std::make_shared<FightRecord>();
	record->AttCode = ThisFight::Code(attacker);
	SkillActions::ChangePassiveEffectsEnd(attacker);
	// A unit that cannot attack still gives a record, only without targets.
	if (UnitControl::IsCanAtt(attacker)) {
		record->IsGiddiness = UnitControl::TargetTransfer(attacker, UnitControl::Deed::Attack) != nullptr;
		for (int number = 0; FightUnit * target : targets) {
			UnitFightRecord hit{.UnitCode = ThisFight::Code(*target)};
			// Each target overwrites BaseDamage, so after several it holds the figure of the last.
			record->BaseDamage = Truncate(FightResult(attacker, *target, *record, hit, DamagePara));
			hit.UnitHp = Truncate(target->HpLeft());
			hit.AttUnitHp = Truncate(attacker.HpLeft());
			record->DefendCode[number++].push_back(std::move(hit));
			// A dead unit has a negative code in the matrix. Taking the absolute value first keeps
			// a code that is already negative from turning positive again.
			if (target->IsDead())
				NewFightUnitCode::SetUnitMatrixCode(fight, *target,
				                                    -std::abs(NewFightUnitCode::GetUnitMatrixCode(fight, *target)));
		}
	}
	SideEffects::AddUpUses(*record);
	return record;
}

float NormalAttack::FightResult(FightUnit &attacker, FightUnit &target, FightRecord &record, UnitFightRecord &hit,
                                int DamagePara) {
	float accuracy = Attribute(attacker, Accuracy);
	// A miss returns before a Blow exists, so it causes no injury, reflection or life steal.
	if (!IsAccuracy(accuracy, Attribute(target, Dodge))) {
		hit.InjuredDesc = "0_MISS";
		return 0;
	}
	float result = Blow(attacker, target, record, hit).Strike(DamagePara);
	// The attacker is tested too, since reflected damage can kill it.
	for (FightUnit *unit : {&attacker, &target})
		if (unit->IsDead()) LifeAndDeath::ReLiveBySelf(*unit, record);
	return result;
}

float NormalAttack::GetFightDamage(FightUnit &attacker, FightUnit &target, float para, float DeleteAttNum) {
	// Pierce goes off before anger is added, so a percent bonus is reckoned from the lowered
	// attack.
	float attack = Total(attacker, FirstAttack, LastAttack, AllAttacks) - DeleteAttNum;
	float defence = Total(target, FirstDefence, LastDefence, AllDefences) * para;
	attack = WithAngerAndTotems(attacker, AllAttacks, attack);
	defence = std::max(WithAngerAndTotems(target, AllDefences, defence), 0.0f);
	if (attack <= 0) return 0;

	// An attack of 1000 against a defence of 500 gives 500 / (500 + 500), a reduction of one half.
	// The attack is above 0 and the defence not below 0 here, so the divisor is positive. Without
	// the table row no further limit applies.
	float reduction = defence / (0.5f * attack + defence);
	if (auto *largest = CSV::game_para::Get(LargestReduction)) reduction = std::min(reduction, largest->para());
	return std::max(attack * (1 - reduction) * FightAttributes::GetFightRaceAttPara(attacker, target) *
	                    FightAttributes::GetFightRaceDefendPara(attacker, target),
	                0.0f);
}

float NormalAttack::AngerAddNum(FightUnit &unit, int AttribID, float BaseNum) {
	if (!UnitSkills::HasSkillSet(unit) || !UnitControl::IsCanUseSkill(unit)) return 0;
	// The first skill that fits decides; others for the same attribute add nothing.
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(unit, std::nullopt))
		if (skill->IsAlwaysOn(Effects::Anger) && skill->Whole(0) == AttribID && !UnitSkills::IsDisabled(unit, *skill))
			return AngerOf(*skill, unit, unit.MaxHp > 0 ? unit.Damage / float(unit.MaxHp) : 0, BaseNum);
	return 0;
}

float NormalAttack::AngerOf(const Skill &skill, const FightUnit &unit, float lost, float BaseNum) {
	constexpr float MostThatCounts = 0.5f;
	if (skill.P(1) == 0) return 0;
	lost = std::clamp(lost, 0.0f, MostThatCounts); // life steal heals beyond the highest
	// Only full steps count. With 35 percent lost and p1 10 there are 3 steps; p2 5, p3 0.1 and
	// level 50 make each worth 10, so the bonus is 30. With percent 1 that means 30 percent of
	// BaseNum, or 300 of 1000.
	float steps = WholePart(lost / (skill.P(1) * 0.01f));
	float bonus = steps * (skill.P(2) + skill.P(3) * float(unit.UnitLv));
	return skill.percent == 1 ? bonus / 100 * BaseNum : bonus;
}

float NormalAttack::FissionPara(FightUnit &attacker, const FightUnit &target) {
	std::optional<float> best;
	auto consider = [&](const Skill &skill) {
		// With p1 60, p2 0.2, p3 0.1, an attacker of level 50 and a target of level 40 this is 60
		// + 10 - 4 = 66, then cut to the limit of the row. The best source counts, never below 0;
		// without any, the target takes the full 100.
		float percent = skill.P(1) + skill.P(2) * float(attacker.UnitLv) - skill.P(3) * float(target.UnitLv);
		best = std::max(best.value_or(0), std::min(percent, skill.row->effect_limit()));
	};
	for (const Skill *skill : UnitSkills::IsHavePassiveSkills(attacker, Effects::Fission, false)) consider(*skill);
	if (auto buff = FirstBuff(attacker, Effects::Fission)) consider(*Skill::Find(buff->ID));
	return best.value_or(100);
}

bool NormalAttack::IsAccuracy(float AccuracyNum, float ShieldNum) {
	float sum = AccuracyNum + ShieldNum;
	// An accuracy of 300 against a dodge of 100 gives 7500, which beats the rolls 1 to 7499. With
	// no dodge, any positive accuracy hits; a sum of 0 or less misses.
	return sum > 0 && Beats(WholePart(AccuracyNum * ThisFight::Certain / sum));
}

// A difference of 2500 beats the rolls 1 to 2499; one of 1 or less never does.
bool NormalAttack::IsCrit(float CritRand, float ToughnessRand) { return Beats(CritRand - ToughnessRand); }
