/*
 * Gives the units of an invasion their targets and the results of their blows. Victim lets a pet,
 * a defence building or a home building be handled alike, with the pet looked at first and the
 * home building last. Defenders, MonstersWithin and Nearest choose among the living. The attack
 * functions take a blow from FightRule, and those of the defending side scale it by the attacker's
 * home attack; Hurt then takes damage off a victim's shield and life.
 */
#include "game/home/invasion/units/AIModule.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/units/monsters/MonsterTalents.h"
#include "game/units/Attributes.h"
#include "game/units/PetData.h"
#include "tables/game_para.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>

using namespace InvasionRecords;
using Lattice::CellOf;

// The address serves as the victim's identity, whatever its kind. The cast gives both branches a
// common pointer type.
const void *Victim::Record() const {
	if (pet) return pet.get();
	return defence ? static_cast<const void *>(defence.get()) : house.get();
}

// A victim with nothing set counts as dead. Place has no such case and needs one of the three.
bool Victim::IsAlive() const { return pet ? pet->Hp > 0 : defence ? defence->Hp > 0 : house && house->Hp > 0; }
Cell Victim::Place() const {
	return pet ? CellOf(*pet) : defence ? CellOf(*defence) : Lattice::GetHomeBuidPoint(*house);
}
SustainedBuff *Victim::Effects() const {
	return pet ? &pet->sustainedBuff : defence ? &defence->sustainedBuff : nullptr;
}

void Victim::Hurt(int damage) const {
	// Home buildings have neither effects nor a shield, so for them the work ends with the return
	// below.
	if (house) house->Hp = std::max(house->Hp - damage, 0.0);
	SustainedBuff *effects = Effects();
	if (!effects) return;
	// The shield takes its part first: 50 damage on a shield of 30 leaves the shield at 0 and
	// costs 20 life. The outer limit keeps a shield below 0 from adding to the damage.
	int absorbed = effects->IsHaveShield ? std::max(std::min(effects->ShieldHp, damage), 0) : 0;
	effects->ShieldHp -= absorbed;
	int &life = pet ? pet->Hp : defence->Hp;
	life = std::max(life - (damage - absorbed), 0);
}

float AIModule::AttackInterval(float attackSpeed, float otherwise) {
	enum Parameters { LeastInterval = 4, IntervalScale, SpeedPower };
	auto *least = CSV::game_para::Get(LeastInterval), *scale = CSV::game_para::Get(IntervalScale),
	     *power = CSV::game_para::Get(SpeedPower);
	// A speed of 0 or less cannot go into the formula, and a missing parameter leaves it
	// incomplete; the caller's own value stands in.
	if (attackSpeed <= 0 || !least || !scale || !power) return otherwise;
	// With a least interval of 0.5, a scale of 2 and a power of 1, a speed of 4 gives 0.5 + 2 / 4
	// = 1. With a power above 0, more speed brings the interval closer to the least one but never
	// below it, as long as the scale is not negative.
	return least->para() + scale->para() / std::pow(attackSpeed, power->para());
}

// Lists defence buildings, then placed pets, then phantoms. Home buildings are not among them, and
// units that fail IsSound are left out, so later steps can rely on their rows and cells.
std::vector<Victim> AIModule::Defenders() {
	std::vector<Victim> all;
	for (const auto &build : Defences())
		if (build->Hp > 0 && Lattice::IsSound(*build)) all.push_back({.defence = build});
	for (const auto *pets : {&Invasion().PlacePetList, &Invasion().PhantomsPetList})
		for (const auto &pet : *pets)
			if (PetIsCanFind(*pet, Invasion().MapID) && Lattice::IsSound(*pet)) all.push_back({.pet = pet});
	return all;
}

// Distance runs straight from cell to cell, and a monster exactly at the range is still within it.
// Hidden ones are found only if seesHidden is set.
Records<MonsterInfo> AIModule::MonstersWithin(Cell from, float range, bool seesHidden) {
	Records<MonsterInfo> found;
	for (const auto &monster : Invaders())
		if (monster->Hp > 0 && monster->IsShow && (seesHidden || monster->monsterTalentState.HidingID == 0) &&
		    Lattice::Distance(from, CellOf(*monster)) <= range)
			found.push_back(monster);
	return found;
}

Invader AIModule::Nearest(Cell from, const Records<MonsterInfo> &monsters) {
	// An empty list has no least element to read, so the result is an empty Invader. Among equally
	// near monsters the first in the list is taken.
	if (monsters.empty()) return {};
	return *std::ranges::min_element(monsters, {},
	                                 [from](auto &monster) { return Lattice::Distance(from, CellOf(*monster)); });
}

// A patrol range below 1 in the row means no limit, so any visible living monster will do. Hidden
// ones do not count here.
bool AIModule::PetFindMonsterInPatrolRange(const Pet &pet) {
	auto *row = CSV::pet_def::Find(pet.ID);
	return row &&
	       !MonstersWithin(CellOf(pet),
	                       row->home_patrol_range() < 1 ? INFINITY : float(PetData::GetPetPatrolRange(pet)), false)
	            .empty();
}

static Blow Times(Blow blow, float factor) {
	blow.damage = Truncate(factor * float(blow.damage));
	return blow;
}

Blow AIModule::MonsterAtt(const Victim &victim, const Invader &monster) {
	if (victim.pet) return FightRule::MonsterVsHomePetAtt(monster, victim.pet);
	if (victim.defence) return FightRule::MonsterVsDefendBuildAtt(monster, *victim.defence);
	return FightRule::MonsterVsHomeBuildAtt(monster, victim.house);
}

// Scales in two steps and cuts to a whole number after each: 15 damage at 1.5 gives 22, and a
// DetectPara of 2 makes it 44, not 45. The second step needs both a detecting building and a
// monster with the Hiding talent, even if it is not hidden at the moment.
Blow AIModule::DefendBuildAtt(const DefenseBuild &build, const Invader &monster) {
	Blow blow = Times(FightRule::DefendBuildVsMonsterAtt(monster, build),
	                  FightRule::DefendBuildModule_GetDefendBuildAttrib(build.ID, Attributes::HomeAttack));
	bool isFoundOut = build.defendBuff.IsDetect && MonsterTalents::Find(*monster, MonsterTalents::Hiding);
	return isFoundOut ? Times(blow, build.defendBuff.DetectPara) : blow;
}

Blow AIModule::FunctionBuildAtt(const FunctionBuild &build, const Invader &monster) {
	return Times(FightRule::FunctionBuildVsMonsterAtt(build, monster),
	             BuildGenerate::GetBuildAttrib(&build, Attributes::HomeAttack));
}

Blow AIModule::PetAtt(const std::shared_ptr<Pet> &pet, const Invader &monster) {
	return Times(FightRule::HomePetVsMonsterAtt(monster, pet),
	             FightRule::PetData_GetBaseAttrib(pet, Attributes::HomeAttack));
}

std::string AIModule::HintOf(Blow blow) {
	constexpr int Miss = 1, Critical = 547;
	// A blow that does not land is told as a miss, even if it is marked critical.
	if (!blow.lands) return Format(Word(Miss), blow.damage);
	return AsText(blow.damage) + (blow.isCritical ? Word(Critical) : "");
}

std::string AIModule::Because(const std::string &hint, int cause) {
	return hint + Punctuation::Bracketed(ToLower(Word(cause)));
}
