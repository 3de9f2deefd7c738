/*
 * Keeps a set of chosen values for each group and lets a pet pass when every group is either empty
 * or contains its value. The groups also serve as indexes into the sets and as offsets into the
 * word table, so their order matters in both.
 */
#include "game/pets/widgets/PetFilter.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/pets/widgets/PetTexts.h"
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
	// Flipping a chosen value only removes it, even without `several`; the group may then be empty
	// and restricts nothing.
	if (chosen[group].erase(value) > 0) return;
	if (!several) chosen[group].clear();
	chosen[group].insert(value);
}

bool PetFilter::Passes(int petID, int stars) const {
	auto *species = CSV::pet_def::Find(petID);
	auto allows = [&](Group group, int value) { return chosen[group].empty() || IsChosen(group, value); };
	// An unknown species never passes. A companion with 6 stars counts under the highest choice,
	// 5; with 0 the stars of the species decide.
	return species && allows(Race, species->pet_type()) && allows(AttackKind, species->atk_type()) &&
	       allows(Stars, stars > 0 ? std::min(stars, Choices) : species->star_level());
}
