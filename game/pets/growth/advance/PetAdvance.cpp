/*
 * Holds the rules for raising a pet's growth up to the limit of its species, either by using up
 * other pets or by paying culture points. Growth is stored as text, so each method reads it,
 * calculates and writes it back. WithPets and WithPoints check everything before they change the
 * pet; the others just tell what would happen.
 */
#include "game/pets/growth/advance/PetAdvance.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/items/costs/Costs.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetWorth.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

#include <cmath>

// One point is worth 0.01 of growth.
static constexpr double PointsForOne = 100;

/// Points count in decimals, so they go by the numbers as they are written.
static double AsWritten(std::string_view number) { return ReadDouble(number).value_or(0); }

float PetAdvance::Limit(const Pet &pet) {
	auto *species = CSV::pet_def::Get(pet.ID);
	return species ? species->grow_limit() : 0;
}

// A species without a row has a limit of 0, so a pet of that kind with no negative growth counts
// as finished.
bool PetAdvance::IsAtLimit(const Pet &pet) { return !(ToFloat(pet.StarGrowVauleString) < Limit(pet)); }

Records<Pet> PetAdvance::Materials(const std::shared_ptr<Pet> &pet) {
	Records<Pet> materials = PlayerData::GetPetHouse();
	std::erase_if(materials, [&](auto &other) {
		return other == pet || !PetWorth::MayGo(*other) || !CSV::pet_def::Find(other->ID);
	});
	return materials;
}

bool PetAdvance::IsValued(const Pet &material) { return material.StarLv > 3 || PetWorth::IsRaised(material); }

float PetAdvance::GrowthWith(const Pet &pet, const Records<Pet> &materials) {
	float added = 0;
	for (const auto &material : materials)
		if (auto *species = CSV::pet_def::Find(material->ID)) added += species->grow_value_add();
	return std::min(ToFloat(pet.StarGrowVauleString) + added, Limit(pet));
}

bool PetAdvance::WithPets(const std::shared_ptr<Pet> &pet, const Records<Pet> &materials) {
	if (materials.empty() || IsAtLimit(*pet)) return false;
	// Each material is struck off the allowed ones, so a pet listed twice fails the second time,
	// as does one that may not go. Nothing has changed by then.
	Records<Pet> allowed = Materials(pet);
	for (const auto &material : materials)
		if (std::erase(allowed, material) == 0) return false;
	pet->StarGrowVauleString = AsText(GrowthWith(*pet, materials));
	for (const auto &material : materials) PetLeaving::Leave(material);
	return true;
}

int PetAdvance::MostPoints(const Pet &pet) {
	// Rounded before it is truncated: 12.5 - 12.3 gives slightly less than 0.2, and 19.99 points
	// would otherwise become 19 instead of 20.
	double room = (AsWritten(AsText(Limit(pet))) - AsWritten(pet.StarGrowVauleString)) * PointsForOne;
	return std::max(std::min(Truncate(std::nearbyint(room)), BackpackModule::GetPropNum(CulturePoints)), 1);
}

double PetAdvance::GrowthWithPoints(const Pet &pet, int points) {
	// Rounded to whole hundredths, so that no binary remainder gets into the stored text: 3.1 and
	// 5 points make 3.15.
	return std::nearbyint((AsWritten(pet.StarGrowVauleString) + points / PointsForOne) * PointsForOne) / PointsForOne;
}

bool PetAdvance::WithPoints(Pet &pet, int points) {
	// Paying comes last, so a pet at its limit costs no points.
	if (points < 1 || IsAtLimit(pet) || !Costs{{CulturePoints.type, CulturePoints.id, points}}.Pay()) return false;
	pet.StarGrowVauleString = AsText(std::min(GrowthWithPoints(pet, points), AsWritten(AsText(Limit(pet)))));
	return true;
}
