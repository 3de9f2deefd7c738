/*
 * Plays out one exchange of blows that has been decided beforehand: it takes the health, writes
 * the log lines and has the stage show each movement. Play gathers extra damage, sends the
 * attacker over, goes through the blows, brings him back and lets food or gear pay for it. These
 * steps share the attacker, defender, extras, immunity and ArtifactDamage, and so their order
 * counts. Once Chase has turned defender into the hero, GoBack and PayForIt deal with him and no
 * longer with the pet.
 */
#include "game/fight/encounters/fight/FightAction.h"

#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/EventActionDesc.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/items/costs/Costs.h"
#include "game/units/PetData.h"
#include "game/units/SkillEffectState.h"

namespace {

enum BlowText : int {
	Missed = 1,
	Damage = 2,
	CriticalDamage = 3,
	StrikesBack = 4,
	HitsAgain = 5,
	HitLine = 6, ///< each of these three is followed by the one for a critical blow
	BackLine = 8,
	SecondLine = 10,
	MonsterHealth = 12,
	PetHealth = 13,
	HeroHealth = 14,
	ImmuneLine = 738,
	Immune = 739,
	Artifacts = 1173,
	Armour = 1189,
};

constexpr float BetweenBlows = 0.5f;

std::string Figure(int damage) { return InRed(AsText(damage)); }

} // namespace

FightAction::FightAction(EventFight &fight, const Exchange &exchange)
    : fight(fight), units(fight.units), stage(fight.stage), exchange(exchange), attacker(exchange.attacker),
      defender(exchange.defender) {}

Task FightAction::Play() {
	AddExtras();
	// Extras without effect would otherwise float over the defender and stand in the log as +0.
	std::erase_if(extras, [](const auto &extra) { return extra.damage == 0; });
	co_await stage.Act(attacker, FightState::GoToFightPosition, defender);
	co_await Blows();
	co_await GoBack();
	PayForIt();
}

void FightAction::AddExtras() {
	fight.skills.AddPartnerRestraint(exchange);
	extras = fight.skills.SetUpAddExtreaDamageSkill(exchange);
	// A miss keeps the extras gathered so far, and they still hurt in Attack, but it gets no
	// further skill damage, immunity or artifact damage.
	if (!exchange.hit.lands) return;
	immunity = fight.skills.Immunity(exchange);
	if (!immunity)
		for (const auto &extra : fight.skills.SetUpAddDamageSkill(exchange)) extras.push_back(extra);
	ArtifactDamage = Truncate(fight.BonusOf(attacker, EventFight::Bonus::Damage));
}

Task FightAction::Blows() {
	co_await Attack();
	if (immunity) co_return;
	if (exchange.hit.lands && MustChase()) co_return co_await Chase();
	// The blow back depends only on its own flag, so it can follow a miss as well.
	if (exchange.back.lands) co_await StrikeBack(exchange.back);
	if (!exchange.second.lands) co_return;
	co_await SecondHit();
	if (MustChase()) co_return co_await Chase();
	if (exchange.secondBack.lands) co_await StrikeBack(exchange.secondBack);
}

Task FightAction::Attack() {
	bool isHeroInIt = attacker != EventUnit::Pet && defender != EventUnit::Pet;
	stage.Tell(fight.LineOf(attacker, EventActionDesc::Attack, isHeroInIt));
	if (immunity) {
		stage.Tell(Format(Word(ImmuneLine), units.GetFightName(defender), immunity.Name()));
		stage.Tell(Format(Word(HitLine), units.GetFightName(defender), Figure(0)));
		stage.Float(defender, Format(Word(Immune), immunity.Name()));
	} else if (exchange.hit.lands) {
		stage.Tell(fight.LineOf(defender, EventActionDesc::BeingAttacked, isHeroInIt));
		// The line names the whole damage while Land takes only the hit's own: of 40 + 8 + 4 = 52
		// it takes 40, and the two calls below the loop take the 8 and the 4.
		Land(defender, exchange.hit, DamageLine());
	} else {
		stage.Tell(fight.LineOf(defender, EventActionDesc::Dodge, isHeroInIt));
		stage.Float(defender, Word(Missed));
	}

	double bySkills = 0;
	for (const auto &[skill, damage] : extras) {
		stage.Float(defender, Format("{0}{1}-{2}|{3}", skill.Name(), DescFormat::GetDesc("## "), damage, skill.ID()));
		bySkills += damage;
	}
	units.ChangeUnitHp(defender, Truncate(bySkills));
	units.ChangeUnitHp(defender, ArtifactDamage);

	if (!exchange.hit.lands) co_await stage.Act(defender, FightState::Miss, attacker);
	co_await stage.Wait(BetweenBlows);
	// The revival is tried first, because ShowIfFallen shows nothing when IsReLive is set.
	TryRevival(defender, attacker);
	ShowIfFallen(defender);
}

// Roles are swapped here: the defender strikes and the attacker is hurt. Whether the attacker
// revives or falls is only dealt with in GoBack.
Task FightAction::StrikeBack(Blow blow) {
	co_await stage.Act(defender, FightState::Att, attacker);
	stage.Float(defender, Word(StrikesBack));
	Land(attacker, blow,
	     Format(Word(BackLine + blow.isCritical), units.GetFightName(defender), units.GetFightName(attacker),
	            Figure(blow.damage)));
	co_await stage.Wait(BetweenBlows);
}

Task FightAction::SecondHit() {
	const Blow &blow = exchange.second;
	co_await stage.Act(attacker, FightState::Att, defender);
	stage.Float(attacker, Word(HitsAgain));
	Land(defender, blow,
	     Format(Word(SecondLine + blow.isCritical), units.GetFightName(attacker), units.GetFightName(defender),
	            Figure(blow.damage)));
	co_await stage.Wait(BetweenBlows);
	TryRevival(defender, attacker);
	ShowIfFallen(defender);
}

// Only an attacker with this effect goes on to the hero, and only when the unit he struck was the
// pet and it is down.
bool FightAction::MustChase() const {
	return defender == EventUnit::Pet && units.IsDown(defender) && units.GetUnitSkillEffectState(attacker).IsChaseAtt;
}

Task FightAction::Chase() {
	defender = EventUnit::Hero;
	co_await stage.Act(attacker, FightState::ChaseAtt, defender);
	// Measured by the first hit, even when it was the second that felled the pet.
	Blow blow{.lands = true, .damage = fight.skills.ChaseDamage(exchange.hit.damage)};
	stage.Tell(fight.LineOf(attacker, EventActionDesc::Attack));
	stage.Tell(fight.LineOf(defender, EventActionDesc::BeingAttacked));
	Land(defender, blow, Format(Word(HitLine), units.GetFightName(defender), Figure(blow.damage)));
	co_await stage.Wait(BetweenBlows);
	TryRevival(defender, attacker);
	ShowIfFallen(defender);
}

Task FightAction::GoBack() {
	co_await stage.Act(attacker, FightState::GoToStartPostion, defender);
	// The attacker may have fallen to a blow back. Recover comes after the revival and passes over
	// whoever is still down, so it cannot raise him by itself.
	TryRevival(attacker, defender);
	Recover();
	ShowIfFallen(attacker);
	stage.Tell(StatusLine());
	co_await stage.Wait(BetweenBlows);
}

void FightAction::Land(int target, const Blow &blow, const std::string &line) {
	stage.ShowHurt(target);
	units.ChangeUnitHp(target, blow.damage);
	stage.Tell(line);
	stage.Float(target, Format(Word(blow.isCritical ? CriticalDamage : Damage), Figure(blow.damage)));
}

/// "… takes 52 (Fangs+8, Artifacts+4) damage."
std::string FightAction::DamageLine() const {
	// Wide enough for a sum of large blows that an int could not hold.
	int64_t total = int64_t(exchange.hit.damage) + ArtifactDamage;
	std::vector<std::string> parts;
	for (const auto &[skill, damage] : extras) {
		total += damage;
		parts.push_back(Format("{0}+{1}", skill.Name(), damage));
	}
	if (ArtifactDamage >= 1) parts.push_back(Format("{0}+{1}", Word(Artifacts), ArtifactDamage));
	std::string figure =
	    AsText(total) + (parts.empty() ? "" : Punctuation::Bracket() + Join(parts, Punctuation::Also()) + ")");
	return Format(Word(HitLine + exchange.hit.isCritical), units.GetFightName(defender), InRed(figure));
}

// Once set it stays set for the whole action, even if a later try fails; the fight's Rounds reads
// it afterwards to wait and finish the revivals.
void FightAction::TryRevival(int target, int by) { IsReLive |= fight.skills.IsUnitReLive(target, by); }

void FightAction::ShowIfFallen(int unit) const {
	if (!IsReLive && units.IsDown(unit)) stage.ShowFallen(unit);
}

void FightAction::Recover() {
	float amount = fight.BonusOf(attacker, EventFight::Bonus::Recovery);
	if (amount != 0 && !units.IsDown(attacker)) units.Heal(attacker, amount);
}

std::string FightAction::StatusLine() const {
	auto health = [&](BlowText text, int unit, float armour) {
		// Health below zero, such as -7, is shown as 0.
		return Format(Word(text), std::max(Truncate(units.GetUnitHp(unit)), 0)) +
		       (armour > 0 ? Punctuation::Bracketed(Format("{0}{1}", Word(Armour), armour)) : "");
	};
	std::vector<std::string> parts{health(MonsterHealth, EventUnit::Monster, 0)};
	if (fight.IsPetPresent()) parts.push_back(health(PetHealth, EventUnit::Pet, units.PetArmor));
	parts.push_back(health(HeroHealth, EventUnit::Hero, units.HeroArmor));
	return InRed(Join(parts, "    "));
}

/// The pet's food, the hero's weapons, or his armour for each hit that he took.
void FightAction::PayForIt() {
	auto wear = [&](void (*gear)()) { GearWear::IsSpared() ? stage.ShowSpared() : gear(); };
	if (attacker == EventUnit::Pet) PetData::ReduceFoodForFight();
	if (attacker == EventUnit::Hero) wear(GearWear::WearWeapons);
	// After a chase the defender is the hero, so his armour pays although the first hit struck the
	// pet.
	if (defender == EventUnit::Hero && exchange.hit.lands) {
		wear(GearWear::WearArmour);
		if (exchange.second.lands) wear(GearWear::WearArmour);
	}
	stage.ShowState();
}
