#pragma once

#include "game/items/costs/Costs.h"
#include "game/save/Saved.h"

namespace Puzzle {

/// One material of a puzzle, with how many of it one use takes.
struct BaseUnitData {
	int Type = 0, ID = 0, Num = 0;

	bool operator==(const BaseUnitData &) const = default;
	std::string ToNameString() const { return Format("{0}_{1}_{2}", Type, ID, Num); }
	Cost AsCost() const { return {Type, ID, Num}; }

	/// From the three parallel lists of a table row.
	static std::vector<BaseUnitData> Of(CSV::Ints types, CSV::Ints ids, CSV::Ints nums) {
		std::vector<BaseUnitData> materials;
		for (auto [type, id, count] : Costs::Of(types, ids, nums)) materials.push_back({type, id, count});
		return materials;
	}
};

} // namespace Puzzle
