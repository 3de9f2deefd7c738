/*
 * Sorts lists of pets in place by keys of which the smaller comes first. Tuples are compared from
 * left to right, so a later part matters only when all before it are equal, and parts where more
 * is better are negated. How equal pets end up depends on the sort used, which is part of each
 * order.
 */
#include "game/pets/PetOrder.h"

#include "engine/base/Texts.h"
#include "game/pets/PetWorth.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <climits>
#include <tuple>

namespace {

constexpr int FirstExplorationLineUp = 100;

/// The smaller key first. The exchanges settle the order of equal pets, which players know their lists by.
template<class KeyOfPet> void ExchangeSort(Records<Pet> &pets, KeyOfPet keyOf) {
	std::vector<decltype(keyOf(*pets[0]))> keys;
	for (const auto &pet : pets) keys.push_back(keyOf(*pet));
	for (size_t i = 0; i < pets.size(); i++) {
		for (size_t j = i + 1; j < pets.size(); j++) {
			// Equal keys are not exchanged, yet equal pets can still trade places: A2, B2, C1
			// becomes C1, B2, A2. A stable sort would keep A2 ahead.
			if (keys[j] >= keys[i]) continue;
			std::swap(keys[i], keys[j]);
			std::swap(pets[i], pets[j]);
		}
	}
}

/// The lowest number among the pet's line-ups; `none` at the most.
int FirstLineUp(const Pet &pet, int none) {
	int first = none;
	for (const auto &[type, place] : pet.ProjectionDataDic) first = std::min(first, ToInt(type, none));
	return first;
}

auto Strongest(const Pet &pet) {
	return std::tuple(-int64_t(pet.awakenLv), -int64_t(pet.StarStrengthenLV), -int64_t(pet.StarLv));
}

int SelfAwaken(const Pet &pet) {
	auto *species = CSV::pet_def::Find(pet.ID);
	return species ? species->self_awaken() : 0;
}

} // namespace

void PetOrder::ForList(Records<Pet> &pets) {
	ExchangeSort(pets, [](const Pet &pet) {
		return std::tuple(FirstLineUp(pet, INT_MAX), Strongest(pet), -SelfAwaken(pet), -int64_t(pet.ID));
	});
}

void PetOrder::ForAwakening(Records<Pet> &pets) {
	ExchangeSort(pets, [](const Pet &pet) {
		// Numbers from 100 on count as no line-up here, while ForList still puts them ahead of
		// free pets. The last tie goes to the lower ID, there to the higher.
		return std::tuple(FirstLineUp(pet, FirstExplorationLineUp), Strongest(pet), -SelfAwaken(pet), pet.ID);
	});
}

void PetOrder::ByStrength(Records<Pet> &pets) {
	ExchangeSort(pets, [](const Pet &pet) { return std::tuple(Strongest(pet), pet.ID); });
}

void PetOrder::ByLineUp(Records<Pet> &pets) {
	ExchangeSort(pets, [](const Pet &pet) { return FirstLineUp(pet, FirstExplorationLineUp); });
}

void PetOrder::LineUpsFirst(Records<Pet> &pets) {
	// Same key as ByLineUp, but equal pets keep the order they came in.
	std::ranges::stable_sort(pets, {}, [](const auto &pet) { return FirstLineUp(*pet, FirstExplorationLineUp); });
}

void PetOrder::AsMaterial(Records<Pet> &pets) { ExchangeSort(pets, PetWorth::Rank); }
