/*
 * Lets a fight treat hero, pet and monster alike by unit number, though their health, skills and
 * states lie in different records. Blows enter through ChangeUnitHp, where armour takes its share
 * before health is changed; Heal and SetHp go past the armour. Nothing is copied for the fight:
 * changes go straight to those records.
 */
#include "game/fight/encounters/fight/Fighters.h"

#include "game/app/Words.h"
#include "game/fight/encounters/Encounter.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/pet_def.h"

/// What is left of a blow behind armour.
static int Absorb(float &armour, int damage) {
	// Armour 30 against damage 50 is used up and lets 20 through; armour 80 keeps 30 and lets
	// nothing through. The armour is passed by reference, so what is left holds for the next blow.
	if (armour <= 0) return damage;
	if (armour <= float(damage)) return damage - Truncate(std::exchange(armour, 0));
	armour -= float(damage);
	return 0;
}

bool Fighters::HasPet() const { return pet->ID != 0; }
bool Fighters::HasFedPet() const { return HasPet() && pet->FoodValue > 0; }
bool Fighters::IsInvulnerable() const { return monster->IsBoss && monster->ID == Bosses::Unbeatable; }

std::string Fighters::GetFightName(int unit) const {
	enum { You = 16, Yours = 15582 };
	if (unit == EventUnit::Hero) return Word(You);
	if (unit == EventUnit::Monster) return MonsterKind::Of(*monster).value_or(MonsterKind()).name;
	auto *kind = unit == EventUnit::Pet ? CSV::pet_def::Find(pet->ID) : nullptr;
	std::string name = kind ? DescFormat::GetDesc(kind->pet_name()) : "";
	// The inner call asks for the monster, which returns further up, so this goes only one level
	// deep.
	return !name.empty() && name == GetFightName(EventUnit::Monster) ? Format(Word(Yours), name) : name;
}

double Fighters::GetUnitHp(int unit) const {
	// Any number other than the hero's or the pet's means the monster, here and in the lookups
	// below.
	return unit == EventUnit::Hero ? PlayerData::GetHero()->Hp : unit == EventUnit::Pet ? pet->Hp : monster->Hp;
}

int Fighters::GetUnitMaxHp(int unit) const {
	if (unit == EventUnit::Hero) return Truncate(Hero::GetHeroAttrib(Attributes::Hp));
	return unit == EventUnit::Pet ? pet->MaxHp : monster->MaxHp;
}

SkillEffectState &Fighters::GetUnitSkillEffectState(int unit) const {
	if (unit == EventUnit::Hero) return PlayerData::GetHero()->skillState;
	return unit == EventUnit::Pet ? pet->skillState : monster->skillState;
}

PassiveSkill Fighters::SkillOf(int unit, int effect) const {
	const std::vector<int> &skills = unit == EventUnit::Hero  ? PlayerData::GetHero()->SkillList
	                                 : unit == EventUnit::Pet ? pet->SkillList
	                                                          : monster->SkillList;
	return PassiveSkill(SkillModule::FindSkillByEffectID(skills, effect));
}

void Fighters::ChangeUnitHp(int TargetUnit, int Damage) {
	if (TargetUnit == EventUnit::Hero) {
		Encounter::HurtHero(Absorb(HeroArmor, Damage));
	} else if (TargetUnit == EventUnit::Pet) {
		// Remembered before the blow, so that food is taken only by the blow that fells the pet
		// and not by further ones on a fallen pet.
		bool stood = !IsDown(TargetUnit);
		SetHp(TargetUnit, GetUnitHp(TargetUnit) - Absorb(PetArmor, Damage));
		if (stood && IsDown(TargetUnit)) PetData::ReduceFoodForDie();
	} else if (TargetUnit == EventUnit::Monster) {
		SetHp(TargetUnit, GetUnitHp(TargetUnit) - Damage);
	}
}

void Fighters::SetHp(int unit, double hp) {
	// The hero's health is changed by a difference: from 80 to 50 is passed on as -30. The others
	// get the new value itself, cut to a whole number, and an invulnerable monster ignores it.
	if (unit == EventUnit::Hero)
		Hero::ChangeHeroHp(hp - GetUnitHp(unit));
	else if (unit == EventUnit::Pet)
		pet->Hp = Truncate(hp);
	else if (!IsInvulnerable())
		monster->Hp = Truncate(hp);
}

void Fighters::Heal(int unit, float amount) {
	// Capped at the maximum: 90 of 100 healed by 25 gives 100.
	SetHp(unit, std::min<double>(GetUnitMaxHp(unit), GetUnitHp(unit) + amount));
}
