/*
 * Keeps the grid of the open map as shared state and converts between positions and boxes.
 * InitMapInfo comes first, since it sets the size and corner that the rest relies on and drops the
 * earlier obstacles. A search for a way has two steps: Ask copies the shared state into a
 * Question, and FindPath2 works from that copy alone.
 */
#include "game/modes/exploration/AStarFindPath.h"

#include "game/world/routes/AStarRoutePlanner.h"

#include <algorithm>
#include <cmath>

namespace NewMap_2 {

Global<int> AStarFindPath::nColumnCount{1}, AStarFindPath::nRowCount{1};
Global<Coordinates> AStarFindPath::ObstaclesNodeList;
Global<Vec2> AStarFindPath::mapMinPosition;

// For a picture of 600 by 600 the corner is (-300, -300). The columns end at 11, ten within the
// picture and one beyond it, while the rows end at 10.
void AStarFindPath::InitMapInfo(int MapWight, int MapHight) {
	int left = -(MapWight / 2), bottom = -(MapHight / 2);
	mapMinPosition = Vec2{float(left), float(bottom)};
	int columns = 1, rows = 1;
	while (left + GridBoxX / 2 + (columns - 1) * GridBoxX <= MapWight / 2) columns++;
	while (bottom + GridBoxY / 2 + rows * GridBoxY <= MapHight / 2) rows++;
	nColumnCount = columns;
	nRowCount = rows;
	ObstaclesNodeList->clear();
	// The column beyond the edge counts as inside the grid, so it has to be blocked row by row,
	// after the list was cleared.
	for (int row = 0; row < rows; row++) AddObstaclesNode({columns - 1, row});
}

bool AStarFindPath::AddObstaclesNode(Coordinate box, bool IsPermitRepeat) {
	if (!IsPermitRepeat && BoxIsObstacles(box)) return false;
	ObstaclesNodeList->push_back(box);
	return true;
}

void AStarFindPath::RemoveObstaclesNode(Coordinate box) {
	// One entry goes at a time: a box with two occupants stays blocked until both have left. A box
	// without an entry is left as it is.
	auto one = std::ranges::find(*ObstaclesNodeList, box);
	if (one != ObstaclesNodeList->end()) ObstaclesNodeList->erase(one);
}

bool AStarFindPath::BoxIsObstacles(Coordinate box) {
	return std::ranges::find(*ObstaclesNodeList, box) != ObstaclesNodeList->end();
}

bool AStarFindPath::BoxIsInMap(Coordinate box) {
	return box.x >= 0 && box.y >= 0 && box.x < *nColumnCount && box.y < *nRowCount;
}

/// Also outside the grid.
static Coordinate Covering(Vec2 position, Vec2 corner) {
	// A plain cast would round towards zero and pull places just outside into the grid: 30 units
	// left of the corner is -0.5, which floor makes -1 and a cast 0.
	return {int(std::floor((position.x - corner.x) / AStarFindPath::GridBoxX)),
	        int(std::floor((position.y - corner.y) / AStarFindPath::GridBoxY))};
}

bool AStarFindPath::BoxIsInMap(Vec2 position) { return BoxIsInMap(Covering(position, mapMinPosition)); }

Coordinate AStarFindPath::GetBoxCoordinate(Vec2 position) {
	Coordinate box = Covering(position, mapMinPosition);
	// (0, 0) is a real box too, so ask BoxIsInMap where the difference matters.
	return BoxIsInMap(box) ? box : Coordinate();
}

Vec2 AStarFindPath::GetBoxPosition(Coordinate box) {
	return *mapMinPosition + Vec2{float(GridBoxX / 2 + box.x * GridBoxX), float(GridBoxY / 2 + box.y * GridBoxY)};
}

Coordinates AStarFindPath::GetRoundBox(Coordinate center) {
	constexpr Coordinate Clockwise[] = {{-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};
	Coordinates ring;
	for (Coordinate step : Clockwise)
		if (Coordinate box{center.x + step.x, center.y + step.y}; BoxIsInMap(box)) ring.push_back(box);
	return ring;
}

Coordinates AStarFindPath::GetRoundBox(const Coordinates &placeBox) {
	Coordinates ring;
	auto has = [](const Coordinates &boxes, Coordinate box) { return std::ranges::find(boxes, box) != boxes.end(); };
	// A box that borders on several of the group is listed once: two boxes side by side in the
	// open have 10 neighbours.
	for (Coordinate own : placeBox)
		for (Coordinate box : GetRoundBox(own))
			if (!has(ring, box) && !has(placeBox, box)) ring.push_back(box);
	return ring;
}

AStarFindPath::Question AStarFindPath::Ask(Coordinate start, Coordinates targets, Coordinates passable,
                                           Coordinates cannotGo) {
	return {start,        std::move(targets), std::move(passable), std::move(cannotGo), ObstaclesNodeList,
	        nColumnCount, nRowCount};
}

Coordinates AStarFindPath::Question::FindPath2() const {
	Routes::AStarRoutePlanner planner(rows, columns);
	Routes::Cells ends;
	// The order decides which list wins: passable frees obstacles, cannotGo blocks again, and
	// targets and start are freed last, even if cannotGo names them.
	for (Coordinate box : obstacles) planner.AddObstacles(box.x, box.y);
	for (Coordinate box : passable) planner.RemoveObstacles(box.x, box.y);
	for (Coordinate box : cannotGo) planner.AddObstacles(box.x, box.y);
	for (Coordinate box : targets) {
		// One target outside the grid gives up the whole search, even if others could be reached.
		if (!planner.IsInside({box.x, box.y})) return {};
		planner.RemoveObstacles(box.x, box.y);
		ends.push_back({box.x, box.y});
	}
	planner.RemoveObstacles(start.x, start.y);
	Coordinates way;
	if (auto cells = planner.Plan({start.x, start.y}, ends))
		for (Routes::Cell cell : *cells) way.push_back({cell.x, cell.y});
	return way;
}

} // namespace NewMap_2
