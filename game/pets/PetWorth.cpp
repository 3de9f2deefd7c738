/*
 * Measures what has been put into a pet against what its species starts with, and adds up the
 * places it holds. IsRaised answers yes or no, while Rank gives a tuple compared from left to
 * right, so each later value only decides between pets equal in all earlier ones.
 */
#include "game/pets/PetWorth.h"

#include "game/pets/lineups/PetDuty.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

static float GrowthAbove(const Pet &pet, const CSV::pet_def *species) {
	// Growth 12 for a species with 10 gives 2. Growth below the species' value counts as 0, and so
	// does an unknown species.
	return species ? std::max(ToFloat(pet.StarGrowVauleString) - species->grow_value(), 0.0f) : 0;
}

/// The museum's and those for the next fight on an island are apart from the others, and so are the islands it guards.
static size_t LineUpsOf(const Pet &pet) {
	return pet.ProjectionDataDic->size() + pet.otherProjectionDataDic->size() + pet.islandList.size();
}

bool PetWorth::MayGo(const Pet &pet) { return !pet.IsLock && !PetDuty::IsOnDuty(pet); }

bool PetWorth::IsRaised(const Pet &pet, int askedAwakenLv) {
	auto *species = CSV::pet_def::Find(pet.ID);
	return pet.StarStrengthenLV > 0 || pet.StarStrengthenExp > 0 || pet.BreakthroughTimes > 0 ||
	       pet.awakenLv > askedAwakenLv || !pet.UseStrengthenPropDic.empty() || LineUpsOf(pet) > 0 ||
	       GrowthAbove(pet, species) > 0 || (species && pet.StarLv > species->star_level());
}

bool PetWorth::StandsInLineUps(const Pet &pet) {
	return !pet.ProjectionDataDic->empty() || !pet.otherProjectionDataDic->empty();
}

std::tuple<bool, size_t, int, int, int, float, size_t> PetWorth::Rank(const Pet &pet) {
	return {IsRaised(pet),
	        LineUpsOf(pet),
	        pet.awakenLv,
	        pet.StarStrengthenLV,
	        pet.StarLv,
	        GrowthAbove(pet, CSV::pet_def::Find(pet.ID)),
	        pet.UseStrengthenPropDic.size()};
}
