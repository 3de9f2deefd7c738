#pragma once

#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace CSV {
class lake_def;
}

/// The lake of a map: the cells of its shore, of its water, and those of the water's edge, where the fish swim. A map
/// without a lake has none of them.
class LakeData {
public:
	explicit LakeData(int MapID);

	int ID = 0; ///< row of lake_def; 0 without a lake
	int MapID;

	const std::vector<Coordinate> &GetPeripheryBoxs() const { return PeripheryBoxs; }
	const std::vector<Coordinate> &GetInteriorBoxs() const { return InteriorBoxs; }
	const std::vector<Coordinate> &GetInteriorEdgeBoxs() const { return InteriorEdgeBoxs; }
	/// Coordinate::none without a lake.
	Coordinate GetInteriorEdgeRandomBoxs() const;
	/// (-1, -1) where no other cell is there.
	Coordinate GetInteriorEdgeFarthestBoxs(Coordinate from) const;

private:
	std::vector<Coordinate> PeripheryBoxs, InteriorBoxs, InteriorEdgeBoxs;
};
