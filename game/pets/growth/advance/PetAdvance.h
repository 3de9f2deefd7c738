#pragma once

#include "game/items/Items.h"
#include "game/save/Records.h"

struct Pet;

/// Raising a pet's growth up to the limit of its species, with other pets or with culture points.
class PetAdvance {
public:
	static constexpr ItemKind CulturePoints{PropType::Points, 301};
	static constexpr size_t MostMaterials = 21;

	static float Limit(const Pet &pet);
	static bool IsAtLimit(const Pet &pet);

	/// The pets of the house that may be used up for it.
	static Records<Pet> Materials(const std::shared_ptr<Pet> &pet);
	/// One that the player is asked about before it is used up.
	static bool IsValued(const Pet &material);
	/// What its growth would be with these; the limit at the most.
	static float GrowthWith(const Pet &pet, const Records<Pet> &materials);
	/// Uses them up. False, and nothing changed, at the limit or when one of them may not be used.
	static bool WithPets(const std::shared_ptr<Pet> &pet, const Records<Pet> &materials);

	/// How many points it can take and the player has; 1 at the least.
	static int MostPoints(const Pet &pet);
	/// In hundredths, and whatever the limit.
	static double GrowthWithPoints(const Pet &pet, int points);
	/// False, and nothing changed, at the limit or without that many.
	static bool WithPoints(Pet &pet, int points);
};
