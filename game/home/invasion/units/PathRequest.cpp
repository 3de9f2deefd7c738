/*
 * Search copies all that a route depends on into a request, a worker answers it with GetWay, and
 * HasArrived is asked again and again until the cells can be taken over.
 */
#include "game/home/invasion/units/PathRequest.h"

#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/world/routes/AStarRoutePlanner.h"

Cells PathRequest::GetWay() const {
	Routes::AStarRoutePlanner around(rows, columns), through(rows, columns);
	if (!around.IsInside(start) || !around.IsInside(destination)) return {};
	around.Initialize(obstacles);
	// Start and goal may be occupied themselves, which must not rule out the way.
	around.RemoveObstacles(start.x, start.y);
	around.RemoveObstacles(destination.x, destination.y);
	if (auto way = around.Plan(start, destination)) return *way;
	through.Initialize(fixed);
	return through.Plan(start, destination).value_or(Cells());
}

void Route::Search(Cell start, Cell destination, Cells obstacles) {
	Clear();
	PathRequest request{
	    start,          destination, std::move(obstacles), HomeObstacles::Me->HomeFixedObstacles, Lattice::Columns(),
	    Lattice::Rows()};
	search.Begin([request = std::move(request)] { return request.GetWay(); });
}

bool Route::HasArrived() {
	// Without a search there is nothing to wait for, and the unit would otherwise never leave 思考.
	if (!search.Runs()) return true;
	if (!search.Take(cells)) return false;
	index = 0;
	return true;
}
