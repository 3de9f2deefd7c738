#pragma once

#include "game/items/costs/Costs.h"

#include <optional>

struct Pet;
namespace CSV {
class pet_strengthen2_def;
}

/// Levels that a pet is to gain, and what they take.
struct LevelPlan {
	int levels = 0, exp = 0;
	int uses = 0; ///< of the materials
	Costs costs;

	/// The price when none of the materials is spent.
	int InDiamonds() const;
};

/// Raising a pet's level, and breaking through the last cap.
class PetLevelUp {
public:
	/// From here on no awakening raises the cap.
	static constexpr int AwakenedCap = 120;

	/// The row for the way from that level to the next.
	static const CSV::pet_strengthen2_def *Band(int level);
	static bool IsAtCap(const Pet &pet);

	/// None at the cap, or where the tables ask nothing for the level.
	static std::optional<LevelPlan> NextLevel(const Pet &pet);
	/// As many whole levels as the backpack pays for.
	static LevelPlan ToMax(const Pet &pet);
	/// Pays the materials and raises the pet. False, and nothing changed, when some are missing.
	static bool Pay(Pet &pet, const LevelPlan &plan, bool tellsEachLevel);
	/// Raises it by what has been paid for otherwise.
	static void Grant(Pet &pet, const LevelPlan &plan, bool tellsEachLevel);

	/// False, and nothing changed, when it has broken through already or the item for it is missing.
	static bool BreakThrough(Pet &pet);
};
