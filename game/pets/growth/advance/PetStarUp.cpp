/*
 * Pays for a pet's next star with the costs in the table row of its present StarLv, and raises
 * StarLv only once that payment succeeds.
 */
#include "game/pets/growth/advance/PetStarUp.h"

#include "game/units/Pet.h"
#include "tables/pet_star_strengthen_def.h"

std::optional<Costs> PetStarUp::CostOfNext(const Pet &pet) {
	auto *row = pet.StarLv < MostStars ? CSV::pet_star_strengthen_def::Get(pet.StarLv) : nullptr;
	if (!row) return {};
	return Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity());
}

bool PetStarUp::AddStar(Pet &pet) {
	auto costs = CostOfNext(pet);
	if (!costs || !costs->Pay()) return false;
	pet.StarLv++;
	return true;
}
