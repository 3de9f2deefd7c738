#pragma once

#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace Museum {

/// What the ground itself allows: water, rocks and the coast never carry anything, and around the open middle lie eight
/// areas that are opened one by one.
class MuseumFixedObstacle {
public:
	static constexpr int Columns = 65, Rows = 37, Areas = 8;

	/// Whether the map has that cell.
	static bool Has(Coordinate cell) { return cell.x >= 0 && cell.x < Columns && cell.y >= 0 && cell.y < Rows; }
	/// Whether nothing can ever stand there; so it is beyond the map's edge.
	static bool IsFixed(Coordinate cell);
	/// The area to which a cell belongs, from 1 to 8; 0 for open and for fixed ones.
	static int AreaOf(Coordinate cell);
	/// The cells of an area; none for a number that names no area.
	static std::vector<Coordinate> AreaCells(int area);
};

}
