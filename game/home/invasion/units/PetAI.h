#pragma once

#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/Defender.h"
#include "game/home/invasion/units/Walker.h"
#include "game/units/Pet.h"

namespace CSV {
class pet_def;
}

/// A pet on guard, or its phantom: it stands or patrols around its post, attacks what comes near, and uses its gift.
class PetAI : public Defender, public Walker {
public:
	/// `pet_ai_type`
	enum Gift { None, Patrols, BlowsUp, Poisons, MakesPhantoms, Shields };

	void Init(std::shared_ptr<Pet> pet, const CSV::pet_def &row);

	void Frame() override;

private:
	float Attribute(int id) const override;
	Cell Place() const override { return Lattice::CellOf(*ThisPet); }
	Cells Obstacles() const override;
	Cell Post() const { return {ThisPet->placeX, ThisPet->placeY}; }
	bool IsIdle() const;
	void Leave();
	void Act();
	void UpdateHp();
	void Fall();

	void LockOnTarget() override;
	float PatrolReach() const;
	Cell PatrolGoal() const;
	void Move() override;
	void FindTarget() override;
	void Att() override;
	void AttDamge(const Invader &monster);

	void Poison(const Invader &monster) const;
	void PhantomsTrigger(const Invader &monster);
	void PhantomsEffect();
	std::shared_ptr<Pet> Phantom() const;
	void SkillEffect();
	void SelfDestruct();
	void ShilenchEffect() const;

	std::shared_ptr<Pet> ThisPet;
	const CSV::pet_def *pet_Def = nullptr;
	int gift = None;
	Invader target, phantomTarget;
	float MoveSpeed = 1, AITriggerTime = 0;
	bool hasFought = false; ///< from then on it looks out in every frame, not once a second
	bool IsDead = false;
};
