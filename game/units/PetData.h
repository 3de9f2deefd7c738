#pragma once

#include "game/units/Pet.h"

/// The rules of pets.
class PetData {
public:
	/// Gives a pet without a unit id one that no pet of the list has. After five taken ones it stays without.
	static void SetPetUnitID(const std::vector<std::shared_ptr<Pet>> &list, Pet &pet);
};
