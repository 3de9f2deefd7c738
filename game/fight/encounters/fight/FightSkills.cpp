/*
 * Applies the passive skills at set points of a fight: at the opening of a round, in the order of
 * turns, in the blows and when somebody falls. The opening drops effects that have run out and
 * sets flags in each unit's state, which the later methods read, so it has to come first in a
 * round. Opening skills change HP at once, while the extras of a blow are handed back as figures
 * for the caller. Getting up takes two steps, with the list of those rising kept in between.
 */
#include "game/fight/encounters/fight/FightSkills.h"

#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/encounters/rules/SkillEffect.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "tables/skill_passivity_def.h"

static constexpr int GotUp = 12980; // a text

FightSkills::FightSkills(EventFight &fight) : fight(fight), units(fight.units) {}

// Leaves the stored last rounds and IsQuickKill as they are.
void FightSkills::Clear(int unit) {
	SkillEffectState &state = units.GetUnitSkillEffectState(unit);
	state.IsInvisibility = state.IsImprison = state.IsLook = state.IsChaseAtt = state.IsFirstAtt = false;
}

// The opening of a round

void FightSkills::OpenRound() {
	ResetSkillState();
	Open(EventUnit::Hero);
	if (fight.IsPetPresent() && !units.IsDown(EventUnit::Pet)) Open(EventUnit::Pet);
	Open(EventUnit::Monster);
}

void FightSkills::ResetSkillState() {
	for (int unit : {EventUnit::Hero, EventUnit::Pet, EventUnit::Monster}) {
		SkillEffectState &state = units.GetUnitSkillEffectState(unit);
		// The stored round is the last in which the effect holds: used in round 0 with a parameter
		// of 2, it lasts through round 2 and falls in round 3.
		if (state.InvisibilityRound < fight.RoundNum) state.IsInvisibility = false;
		if (state.ImprisonRound < fight.RoundNum) state.IsImprison = false;
		if (state.FirstAttRound < fight.RoundNum) state.IsFirstAtt = false;
		// These two last one round and are set anew. IsLook is not touched here; Clear takes it
		// back.
		state.IsQuickKill = state.IsChaseAtt = false;
	}
}

bool FightSkills::SkillIsSetUp(const PassiveSkill &skill) const {
	// Rounds count from 0. A skill for the first rounds with a parameter of 3 works in rounds 0, 1
	// and 2; other trigger types work in each round.
	if (skill.TriggerType() == PassiveSkill::AtTheStart) return fight.RoundNum == 0;
	return skill.TriggerType() != PassiveSkill::InFirstRounds || fight.RoundNum < skill.TriggerPara();
}

void FightSkills::Open(int unit) {
	using namespace PassiveEffect;
	// The skills are used in the order of this list, so a unit heals before its opening blow.
	// Vanish and Heal need the namespace because methods of the same names would be found first.
	for (int effect :
	     {PassiveEffect::Vanish, TrueSight, Chase, FirstAttack, Imprison, PassiveEffect::Heal, OpeningBlow})
		if (PassiveSkill skill = units.SkillOf(unit, effect); skill && SkillIsSetUp(skill)) Use(unit, skill);
}

void FightSkills::Use(int unit, const PassiveSkill &skill) {
	bool isMonster = unit == EventUnit::Monster;
	SkillEffectState &monster = units.GetUnitSkillEffectState(EventUnit::Monster);
	switch (skill.Effect()) {
	case PassiveEffect::Vanish: return Vanish(unit, skill);
	case PassiveEffect::Heal: return Heal(unit, skill);
	case PassiveEffect::TrueSight: units.GetUnitSkillEffectState(unit).IsLook = true; return;
	// Chase and first attack count only for the monster, imprisonment only against it.
	case PassiveEffect::Chase: monster.IsChaseAtt |= isMonster; return;
	case PassiveEffect::FirstAttack:
		if (!isMonster) return;
		monster.IsFirstAtt = true;
		return SetLastRound(monster.FirstAttRound, skill);
	case PassiveEffect::Imprison:
		if (isMonster) return;
		monster.IsImprison = true;
		Float(EventUnit::Monster, skill);
		return SetLastRound(monster.ImprisonRound, skill);
	case PassiveEffect::OpeningBlow:
		Strike(isMonster ? EventUnit::Hero : EventUnit::Monster, skill);
		// The monster's opening blow also strikes a fed pet that still stands; the other side has
		// one target.
		if (isMonster && units.HasFedPet() && !units.IsDown(EventUnit::Pet)) Strike(EventUnit::Pet, skill);
		return fight.stage.ShowSkill(EventUnit::Monster, skill.ID());
	}
}

/// The hero and his pet vanish together.
void FightSkills::Vanish(int unit, const PassiveSkill &skill) {
	if (!SkillEffect::SkillEffect_102(skill.ID())) return;
	Float(unit, skill);
	for (int other : {EventUnit::Hero, EventUnit::Pet, EventUnit::Monster}) {
		// Skips whoever is on the other side: a vanishing pet takes the hero along, a monster
		// vanishes alone.
		if ((other == EventUnit::Monster) != (unit == EventUnit::Monster)) continue;
		SkillEffectState &state = units.GetUnitSkillEffectState(other);
		state.IsInvisibility = true;
		SetLastRound(state.InvisibilityRound, skill);
	}
}

void FightSkills::Heal(int unit, const PassiveSkill &skill) {
	double healed = units.GetUnitHp(unit) + SkillEffect::SkillEffect_112(units.GetUnitMaxHp(unit), skill.ID());
	// Capped at the maximum: at 90 of 100, healing 25 gives 100, and the text shows +10.
	ChangeHp(unit, skill, std::min<double>(healed, units.GetUnitMaxHp(unit)));
}

void FightSkills::Strike(int target, const PassiveSkill &skill) {
	double hp = units.GetUnitHp(target);
	// A percent skill takes its share of the present HP, not of the maximum: 0.25 of 200 takes 50.
	// Otherwise the figure itself is taken.
	float damage = SkillEffect::SkillEffect_113(skill.ID()) * (skill.IsPercent() ? float(hp) : 1);
	ChangeHp(target, skill, Truncate(hp - damage));
}

void FightSkills::ChangeHp(int unit, const PassiveSkill &skill, double hp) {
	int before = Truncate(units.GetUnitHp(unit));
	units.SetHp(unit, hp);
	// Read back after setting, so the text shows what really changed. With no change the skill's
	// name stands alone.
	int change = Truncate(units.GetUnitHp(unit)) - before;
	Float(unit, skill, change > 0 ? "+" + AsText(change) : change < 0 ? AsText(change) : "");
}

void FightSkills::SetLastRound(int &lastRound, const PassiveSkill &skill) const {
	// Other triggers need no last round, since Open uses them again in each round where they hold.
	if (skill.TriggerType() == PassiveSkill::AtTheStart) lastRound = fight.RoundNum + skill.TriggerPara();
}

/// Also told in the log, or its figures would not add up.
void FightSkills::Float(int unit, const PassiveSkill &skill, const std::string &behind) const {
	std::string gap = behind.empty() ? "" : DescFormat::GetDesc("## ");
	fight.stage.Float(unit, Format("{0}{1}{2}|{3}", skill.Name(), gap, behind, skill.ID()));
	std::string figure = behind.empty() ? "" : " " + InRed(behind);
	fight.stage.Tell(units.GetFightName(unit) + Punctuation::Colon() + skill.Name() + figure);
}

// Its order

void FightSkills::ApplyToOrder(std::vector<int> &order) {
	auto monster = std::ranges::find(order, EventUnit::Monster);
	// Brings the monster to the front and keeps the others in order: hero, pet, monster becomes
	// monster, hero, pet.
	if (fight.Minfo->skillState.IsFirstAtt && monster != order.end()) std::rotate(order.begin(), monster, monster + 1);

	// Only the first two in the order may get a quick kill, so the monster must have been moved
	// before. OpenRound clears the flag and therefore has to run earlier.
	for (size_t place = 0; place < std::min<size_t>(order.size(), 2); place++) {
		PassiveSkill skill = units.SkillOf(order[place], PassiveEffect::QuickKill);
		if (!skill) continue;
		bool isOver = skill.Plain().trigger_type() == PassiveSkill::InFirstRounds &&
		              skill.Plain().trigger_type_para() < fight.RoundNum;
		if (!isOver) units.GetUnitSkillEffectState(order[place]).IsQuickKill = true;
	}
}

bool FightSkills::SeesNobody(int unit) const {
	auto isInvisible = [&](int other) { return units.GetUnitSkillEffectState(other).IsInvisibility; };
	if (units.GetUnitSkillEffectState(unit).IsLook) return false;
	if (unit != EventUnit::Monster) return isInvisible(EventUnit::Monster);
	// The monster is blind only when everybody present is invisible; one visible opponent is
	// enough for it.
	return isInvisible(EventUnit::Hero) && (!fight.IsPetPresent() || isInvisible(EventUnit::Pet));
}

// Its actions

std::vector<FightSkills::Extra> FightSkills::SetUpAddExtreaDamageSkill(const Exchange &exchange) {
	int attacker = exchange.attacker;
	const SkillEffectState &state = units.GetUnitSkillEffectState(attacker);
	std::vector<Extra> extras;
	PassiveSkill first = units.SkillOf(attacker, PassiveEffect::FirstAttack);
	// The flag may have run out while the skill is still there, so both are asked.
	if (first && attacker == EventUnit::Monster && state.IsFirstAtt)
		extras.push_back(
		    {first, Truncate(SkillEffect::SkillEffect_109(*fight.Minfo, first.ID(), exchange.hit.damage))});
	PassiveSkill quick = units.SkillOf(attacker, PassiveEffect::QuickKill);
	if (quick && state.IsQuickKill) {
		// Reckoned from the attacker's own maximum HP, not from the blow.
		extras.push_back({quick, Truncate(SkillEffect::SkillEffect_110(units.GetUnitMaxHp(attacker), quick.ID()))});
		fight.stage.ShowSkill(exchange.defender, quick.ID());
	}
	return extras;
}

std::vector<FightSkills::Extra> FightSkills::SetUpAddDamageSkill(const Exchange &exchange) {
	int attacker = exchange.attacker, defender = exchange.defender;
	MonsterInfo &monster = *fight.Minfo;
	std::vector<Extra> extras;
	auto ofAttacker = [&](int effect, auto figure) {
		PassiveSkill skill = units.SkillOf(attacker, effect);
		if (!skill) return;
		extras.push_back({skill, Truncate(figure(monster, attacker, skill.ID(), exchange.hit.damage))});
		fight.stage.ShowSkill(defender, skill.ID());
	};
	// Here the skill is the monster's even when it is the one struck; the unit passed on is its
	// opponent.
	auto ofMonster = [&](int effect, auto figure, int unit) {
		if (PassiveSkill skill = units.SkillOf(EventUnit::Monster, effect))
			extras.push_back({skill, Truncate(figure(monster, unit, skill.ID()))});
	};
	// Counts only against somebody who could get up again, just as the next one counts only
	// against the invisible.
	if (units.SkillOf(defender, PassiveEffect::Revive)) ofAttacker(PassiveEffect::Finish, SkillEffect::SkillEffect_101);
	if (units.GetUnitSkillEffectState(defender).IsInvisibility)
		ofAttacker(PassiveEffect::TrueSight, SkillEffect::SkillEffect_103);
	if (defender == EventUnit::Hero) ofMonster(PassiveEffect::HateHero, SkillEffect::SkillEffect_105, defender);
	// The counterpart of Immunity: the skill that applies there to the pet's attack brings an
	// extra here to the hero's, and the other way round.
	if (attacker == EventUnit::Hero) ofMonster(PassiveEffect::PetProof, SkillEffect::SkillEffect_107, attacker);
	if (attacker == EventUnit::Pet) ofMonster(PassiveEffect::HeroProof, SkillEffect::SkillEffect_108, attacker);
	return extras;
}

void FightSkills::AddPartnerRestraint(Exchange &exchange) const {
	PassiveSkill skill = units.SkillOf(EventUnit::Monster, PassiveEffect::HatePet);
	if (!skill) return;
	auto add = [&](Blow &blow) {
		constexpr int CritPower = 24;
		// A miss stays a miss and gets nothing added.
		if (!blow.lands) return;
		float factor = blow.isCritical ? Monster::GetMonsterAttrib(*fight.Minfo, CritPower) / 100 : 1;
		float more = SkillEffect::SkillEffect_106(units.pet->MaxHp, EventUnit::Pet, skill.ID(), factor);
		blow.damage = Truncate(double(blow.damage) + Truncate(more));
	};
	// Only blows that strike the pet grow: the answers when it attacks, the hits when it defends.
	// The exchange itself is changed, so a second call would add again.
	if (exchange.attacker == EventUnit::Pet) add(exchange.back), add(exchange.secondBack);
	if (exchange.defender == EventUnit::Pet) add(exchange.hit), add(exchange.second);
}

PassiveSkill FightSkills::Immunity(const Exchange &exchange) const {
	// Only the monster can be immune; for another defender the skill is empty.
	if (exchange.defender != EventUnit::Monster) return PassiveSkill();
	int effect = exchange.attacker == EventUnit::Hero ? PassiveEffect::HeroProof : PassiveEffect::PetProof;
	return units.SkillOf(EventUnit::Monster, effect);
}

int FightSkills::ChaseDamage(int blow) const {
	// Expects the monster to have the chase skill, as its ID is used unasked.
	int skill = units.SkillOf(EventUnit::Monster, PassiveEffect::Chase).ID();
	return Truncate(SkillEffect::SkillEffect_104(*fight.Minfo, skill, blow));
}

// Getting up again

bool FightSkills::IsUnitReLive(int TargetUnit, int AttUnit) {
	// An attacker with Finish keeps the fallen down, and an unfed pet stays down too. A yes only
	// puts the unit on the waiting list; its HP comes later from UnitReLive.
	if (!units.IsDown(TargetUnit) || units.SkillOf(AttUnit, PassiveEffect::Finish)) return false;
	if (TargetUnit == EventUnit::Pet && !units.HasFedPet()) return false;
	PassiveSkill skill = units.SkillOf(TargetUnit, PassiveEffect::Revive);
	if (!skill || !SkillEffect::SkillEffect_100(skill.ID())) return false;
	rising.emplace_back(TargetUnit, skill.ID());
	fight.stage.ShowRevival(TargetUnit, skill.ID());
	return true;
}

void FightSkills::UnitReLive(int TargetUnit, int SkillID) {
	// Taking the entry off first makes a repeated call harmless: who is not waiting gets no HP.
	if (!std::erase(rising, std::pair(TargetUnit, SkillID))) return;
	float hp = SkillEffect::SkillEffect_100_Damage(SkillID);
	// A percent figure is a share of the maximum: 30 of 250 gives 75.
	if (SkillEffect::SkillIsPercent(SkillID)) hp = std::trunc(hp * float(units.GetUnitMaxHp(TargetUnit)) / 100);
	units.SetHp(TargetUnit, hp);
	fight.stage.Tell(Format(Word(GotUp), units.GetFightName(TargetUnit)));
}

// Raises those still waiting. Each call removes at least the front entry, so the loop ends.
void FightSkills::FinishRevivals() {
	while (!rising.empty()) UnitReLive(rising[0].first, rising[0].second);
}
