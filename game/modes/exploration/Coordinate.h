#pragma once

/// A cell of a grid map: column and row.
struct Coordinate {
	int x = 0, y = 0;

	bool operator==(const Coordinate &) const = default;
};
