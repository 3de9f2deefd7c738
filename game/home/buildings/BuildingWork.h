#pragma once

#include "game/items/costs/Costs.h"

struct FunctionBuild;

/// What it takes to build, raise and repair a building of the home. The materials are counted when the work is done, so
/// nothing is lost while a screen only shows it going on.
class BuildingWork {
public:
	static constexpr int WornOut = 616; ///< the text that refuses a building without durability

	/// Whether it stands and has no further level.
	static bool IsAtTop(const FunctionBuild &build);
	/// Of building it, or of its next level.
	static Costs StepCosts(const FunctionBuild &build);
	/// Pays for that step and takes it. False, and nothing changed, when it cannot be.
	static bool TakeStep(FunctionBuild &build);

	/// Its durability when nothing is worn; for the crystal, its life.
	static float Capacity(const FunctionBuild &build);
	/// The share of that which is left.
	static float Condition(const FunctionBuild &build);
	static bool NeedsRepair(const FunctionBuild &build);
	/// From the table's counts for a scratch to twice as much for a ruin.
	static Costs RepairCosts(const FunctionBuild &build);
	/// Pays for the repair and makes it. False, and nothing changed, when it cannot be.
	static bool Repair(FunctionBuild &build);
	/// Makes it as good as new, for nothing.
	static void Restore(FunctionBuild &build);
};
