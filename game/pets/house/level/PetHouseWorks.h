#pragma once

#include "game/items/costs/Costs.h"

#include <optional>

/// Opening the pet house, enlarging it, and taking what its levels give.
class PetHouseWorks {
public:
	enum class Reward { TooHigh, Waits, Taken };

	static Costs CostOfUnlocking();
	/// False, and nothing changed, when it is open already or something is missing.
	static bool Unlock();

	static int Level();
	/// The share of their strength that assisting pets lend at a level; beyond the highest, that of the highest.
	static float AssistFactor(int level);
	/// None at the highest level.
	static std::optional<Costs> CostOfNextLevel();
	/// False, and nothing changed, when that cannot be paid.
	static bool LevelUp();

	static Reward RewardOf(int level);
	/// False unless the reward of that level waits.
	static bool Claim(int level);
	/// False when none waited.
	static bool ClaimAll();
};
