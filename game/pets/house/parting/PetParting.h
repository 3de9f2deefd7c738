#pragma once

#include "game/save/Records.h"

struct Pet;

/// What the player gets back for pets.
struct PetRefund {
	std::vector<int> types, ids, nums; ///< of the items
	Records<Pet> pets;
};

/// Setting pets free, for a part of what was spent on them.
class PetRelease {
public:
	/// Nobody would miss it: it is of a common species, and as it came.
	static bool IsPlain(const Pet &pet);
	/// By which a VIP's reward is larger.
	static int Factor();
	/// Without that factor.
	static PetRefund RewardOf(const Records<Pet> &pets);
	/// Grants it for pets that have gone, with the factor.
	static void Reward(const Records<Pet> &gone);
	/// Passes over those that may not go, or have gone.
	static void Release(const Records<Pet> &pets);
};

/// Taking back the levels or the awakenings of pets, for all that was spent on them.
class PetReset {
public:
	enum Kind { Level = 1, Awakening = 2 };
	static constexpr size_t MostPets = 3; ///< at a time

	explicit PetReset(Kind kind) : kind(kind) {}
	Kind kind;

	/// It is not locked, and has something to take back.
	bool AppliesTo(const Pet &pet) const;
	/// A copy of the pet as it would be.
	std::shared_ptr<Pet> After(const Pet &pet) const;
	PetRefund RefundOf(const Records<Pet> &pets) const;
	/// Diamonds; only pets of a high level cost some. -1 when the tables do not say.
	int PriceOf(const Records<Pet> &pets) const;
	/// The caller has had the price paid. Passes over pets to which it no longer applies.
	void CarryOut(Records<Pet> pets) const;

private:
	void Undo(Pet &pet) const;
};
