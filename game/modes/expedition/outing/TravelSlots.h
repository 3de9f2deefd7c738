#pragma once

#include "game/items/costs/UnlockTerms.h"
#include "game/pets/lineups/PetOutings.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"

#include <functional>

struct Pet;

/// The five places for pets that come along: which are open, and who takes them. Outings and expeditions have their
/// own. Every change is written to the pets of the pet house at once.
class TravelSlots {
public:
	static constexpr int Count = 5;

	explicit TravelSlots(ScenarioType type) : type(type) {}

	/// Looks again at what opens by itself, and at who travels.
	void Refresh() const;
	/// Those who travel, by their places counted from 0. An empty place has a pet without an id.
	Records<Pet> &Pets() const;
	int GetUpPetNum() const;
	/// The pet of the pet house that travels there; null for none.
	std::shared_ptr<Pet> Traveller(int place) const;
	bool Travels(const Pet &pet) const;

	bool IsOpen(int place) const;
	/// Whether it can be bought; else it opens by itself, or never.
	bool IsForSale(int place) const;
	std::string UnlockDesc(int place) const;
	/// Lets the player buy it.
	void OfferUnlocking(int place, std::function<void()> unlocked) const;
	void Unlock(int place) const;

	/// False when all open places are taken.
	bool Add(const std::shared_ptr<Pet> &pet) const;
	void Remove(int place) const;

private:
	bool IsExpedition() const { return type == ScenarioType::新副本; }
	PetProjectionType LineUpKey() const {
		return IsExpedition() ? PetProjectionType::新副本 : PetProjectionType::外出布阵;
	}
	std::vector<int> &Unlocked() const;
	bool &IsArranged() const;

	ScenarioType type;
};
