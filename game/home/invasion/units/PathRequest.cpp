#include "game/home/invasion/units/PathRequest.h"

#include "engine/draw/Video.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/world/routes/AStarRoutePlanner.h"

Cells PathRequest::GetWay() const {
	Routes::AStarRoutePlanner around(rows, columns), through(rows, columns);
	if (!around.IsInside(start) || !around.IsInside(destination)) return {};
	around.Initialize(obstacles);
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
	search = Background([request = std::move(request)] { return request.GetWay(); });
}

bool Route::HasArrived() {
	if (!search) return true;
	if (Video::IsHeadless()) search->Wait();
	if (!search->Done()) return false;
	cells = search->Result();
	index = 0;
	search.reset();
	return true;
}
