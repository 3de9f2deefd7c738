#pragma once

#include "game/home/invasion/rules/Lattice.h"
#include "game/world/routes/RouteSearch.h"

/// A question for a route, with copies of all that the answer needs, so that a worker can give it.
struct PathRequest {
	Cell start, destination;
	Cells obstacles, fixed;
	int columns = 0, rows = 0;

	/// Around the obstacles or, where there is no such way, through all but the fixed ones. Empty when that fails too.
	Cells GetWay() const;
};

/// The route of one unit: being searched, or being walked.
class Route {
public:
	/// Forgets the present one, and has a worker look for another.
	void Search(Cell start, Cell destination, Cells obstacles);
	/// Takes the result over once it is there.
	bool HasArrived();

	bool IsWalked() const { return index >= int(cells.size()); }
	Cell Next() const { return cells[size_t(index)]; }
	void Clear() { cells.clear(); }

	Cells cells;
	int index = 0;

private:
	Routes::RouteSearch<Cells> search;
};
