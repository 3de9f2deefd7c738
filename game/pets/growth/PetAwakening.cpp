/*
 * Answers what awakening a pet costs, from the tables, and whether a pet in the house can be
 * awakened without using up trained ones.
 */
#include "game/pets/growth/PetAwakening.h"

#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

#include <algorithm>

bool PetAwakening::IsPetAwaken() {
	return std::ranges::any_of(PlayerData::GetPetHouse(), [](const auto &pet) {
		auto plan = AwakenPlans::IsAwaken(pet);
		return plan && !plan->UsesTrained();
	});
}

int PetAwakening::GetPetRaceStoneID(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	bool hasStone = kind && kind->self_awaken() == 0 && kind->pet_type() >= 1 && kind->pet_type() <= 5;
	// Type 3 gives stone 20013; a pet that awakens in another way, or of another type, gives -1.
	return hasStone ? 20010 + kind->pet_type() : -1;
}

int PetAwakening::GetRaceNeedStoneCount(const Pet &pet) {
	auto *step = CSV::pet_awake_def::Find(pet.awakenLv);
	return step ? step->rock_num() : 0;
}

int PetAwakening::GetPetAwakenConsumeCount(int petAwakenLv, bool onlyCopies) {
	// The pet itself is the first one counted.
	int count = 1;
	for (int level = 0; level < petAwakenLv; level++) {
		auto *step = CSV::pet_awake_def::Find(level);
		if (!step) continue;
		for (int i = 0; i < step->cost_pet().size(); i++) {
			if (step->cost_pet()[i] != 1 && !onlyCopies) continue;
			int quality = std::min(step->cost_pet_quality()[i], level + 1); // a copy is never further than the pet
			// A material that must be awakened has a cost too, counted by the same function.
			// Quality is at most level + 1, so each inner call asks for a lower awakening and the
			// recursion ends.
			count += quality < 1 ? 1 : GetPetAwakenConsumeCount(quality - 1, onlyCopies) + 1;
		}
	}
	return count;
}

bool PetAwakening::PaysOnlyCopies(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	return kind && kind->self_awaken() == 2;
}
