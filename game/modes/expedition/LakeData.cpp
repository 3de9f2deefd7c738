/*
 * Reads a map's lake cells from lake_def once, when constructed, and picks cells at the water's
 * edge from them.
 */
#include "game/modes/expedition/LakeData.h"

#include "engine/base/Random.h"
#include "tables/lake_def.h"

#include <algorithm>
#include <cmath>

static std::vector<Coordinate> ToCoordinateList(CSV::Ints BoxXs, CSV::Ints BoxYs) {
	std::vector<Coordinate> boxes;
	// A column without its row, or the reverse, is left out.
	for (int i = 0; i < std::min(BoxXs.size(), BoxYs.size()); i++) boxes.push_back({BoxXs[i], BoxYs[i]});
	return boxes;
}

LakeData::LakeData(int MapID) : MapID(MapID) {
	for (const auto &lake : CSV::lake_def::ms_table) {
		if (lake.map_id() != MapID) continue;
		ID = lake.id();
		PeripheryBoxs = ToCoordinateList(lake.box_x(), lake.box_y());
		InteriorBoxs = ToCoordinateList(lake.interior_x(), lake.interior_y());
		InteriorEdgeBoxs = ToCoordinateList(lake.interior_edge_x(), lake.interior_edge_y());
		// The first row for the map wins; later ones are not looked at.
		return;
	}
}

Coordinate LakeData::GetInteriorEdgeRandomBoxs() const {
	return InteriorEdgeBoxs.empty() ? Coordinate::none
	                                : InteriorEdgeBoxs[size_t(Random::Range(0, int(InteriorEdgeBoxs.size())))];
}

Coordinate LakeData::GetInteriorEdgeFarthestBoxs(Coordinate from) const {
	Coordinate farthest{-1, -1};
	float most = 0;
	for (Coordinate box : InteriorEdgeBoxs) {
		float way = std::hypot(float(box.x) - float(from.x), float(box.y) - float(from.y));
		// Only a strictly greater distance wins: from (0, 0) the cell (3, 4) at 5 is not replaced
		// by (5, 0), and the starting cell itself, at 0, is not taken.
		if (way <= most) continue;
		farthest = box;
		most = way;
	}
	return farthest;
}
