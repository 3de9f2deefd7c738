#include "game/pets/widgets/PetFilter.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"

#include <algorithm>

// Texts: the first of the three titles, and the one before the five counts of stars.
static constexpr int GroupTitles = 1453, StarCounts = 1464;

std::string PetFilter::Title(Group group) { return Word(GroupTitles + group); }

std::string PetFilter::Label(Group group, int value) {
	if (group == AttackKind) return Word(PetWords::AttackKinds + value);
	if (group == Stars) return Word(StarCounts + value);
	auto *race = CSV::race_def::Find(value);
	return race ? DescFormat::GetDesc(race->race_name()) : "";
}

void PetFilter::Flip(Group group, int value, bool several) {
	if (chosen[group].erase(value) > 0) return;
	if (!several) chosen[group].clear();
	chosen[group].insert(value);
}

bool PetFilter::Allows(Group group, int value) const { return chosen[group].empty() || IsChosen(group, value); }

bool PetFilter::Passes(int petID) const {
	auto *species = CSV::pet_def::Find(petID);
	return species && Passes(petID, species->star_level());
}

bool PetFilter::Passes(const Pet &pet) const {
	return pet.StarLv > 0 ? Passes(pet.ID, std::min(pet.StarLv, Choices)) : Passes(pet.ID);
}

bool PetFilter::Passes(int petID, int stars) const {
	auto *species = CSV::pet_def::Find(petID);
	return species && Allows(Race, species->pet_type()) && Allows(AttackKind, species->atk_type()) &&
	       Allows(Stars, stars);
}
