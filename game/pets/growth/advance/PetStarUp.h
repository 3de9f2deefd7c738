#pragma once

#include "game/items/costs/Costs.h"

#include <optional>

struct Pet;

/// Giving a pet a further star.
class PetStarUp {
public:
	static constexpr int MostStars = 6;

	/// None for a pet that has them all, or whose next star has no row.
	static std::optional<Costs> CostOfNext(const Pet &pet);
	/// False, and nothing changed, when that cannot be paid.
	static bool AddStar(Pet &pet);
};
