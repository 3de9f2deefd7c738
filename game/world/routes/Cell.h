#pragma once

#include <vector>

namespace Routes {

/// A square of a grid: its column and row, counted from 0 at the lower left.
struct Cell {
	int x = 0, y = 0;

	bool operator==(const Cell &) const = default;
	Cell operator+(Cell other) const { return {x + other.x, y + other.y}; }
};

using Cells = std::vector<Cell>;

} // namespace Routes
