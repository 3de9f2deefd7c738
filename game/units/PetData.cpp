/*
 * Gives a pet without a UnitID one that no listed pet has.
 */
#include "game/units/PetData.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"

#include <algorithm>

// After five clashing draws UnitID stays empty; an existing one is kept.
void PetData::SetPetUnitID(const std::vector<std::shared_ptr<Pet>> &list, Pet &pet) {
	for (int tries = 0; tries < 5 && pet.UnitID.empty(); tries++) {
		std::string id = Format("{0}_{1}", pet.ID, Random::Range(10'000'000, 99'999'999));
		if (std::none_of(list.begin(), list.end(), [&](const auto &other) { return other->UnitID == id; }))
			pet.UnitID = id;
	}
}
