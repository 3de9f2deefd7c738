#pragma once

#include "game/fight/encounters/rules/SkillModule.h"

#include <memory>
#include <string>

struct MonsterInfo;
struct Pet;
struct SkillEffectState;

/// The hero, his pet and the monster by their numbers (see EventUnit). They are the records of the game: what happens
/// to them here has happened.
class Fighters {
public:
	explicit Fighters(const std::shared_ptr<MonsterInfo> &monster) : monster(monster) {}

	std::shared_ptr<Pet> pet;          ///< without a species when he has none
	float HeroArmor = 0, PetArmor = 0; ///< takes damage until it is used up

	bool HasPet() const;
	bool HasFedPet() const;

	/// The pet is "yours" when its opponent has the same name.
	std::string GetFightName(int unit) const;
	double GetUnitHp(int unit) const;
	int GetUnitMaxHp(int unit) const;
	bool IsDown(int unit) const { return GetUnitHp(unit) <= 0; }
	SkillEffectState &GetUnitSkillEffectState(int unit) const;
	/// Its first skill with that effect, or one that is none.
	PassiveSkill SkillOf(int unit, int effect) const;

	/// A blow: armour takes what it can, the hero is wounded, a pet that falls gets hungry.
	void ChangeUnitHp(int TargetUnit, int Damage);
	/// Past all armour, and without what follows from a blow.
	void SetHp(int unit, double hp);
	void Heal(int unit, float amount);

private:
	bool IsInvulnerable() const;
	const std::shared_ptr<MonsterInfo> &monster; ///< whichever is fought at the time
};
