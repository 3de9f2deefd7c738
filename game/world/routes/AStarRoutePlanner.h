#pragma once

#include "game/world/routes/Cell.h"

#include <optional>

namespace Routes {

enum class CompassDirections { NotSet, North, NorthEast, East, SouthEast, South, SouthWest, West, NorthWest };

/// The order in which a search looks at the neighbours of a cell.
inline constexpr CompassDirections AllCompassDirections[] = {
    CompassDirections::East,      CompassDirections::West,      CompassDirections::South,
    CompassDirections::North,     CompassDirections::SouthEast, CompassDirections::SouthWest,
    CompassDirections::NorthEast, CompassDirections::NorthWest};

Cell GetAdjacentPoint(Cell current, CompassDirections direction);

/// What a step from a cell costs.
using CostGetter = int (*)(Cell from, CompassDirections direction);
/// 10 straight on, 14 across a corner.
int SimpleCost(Cell from, CompassDirections direction);

/// Finds a way over a grid with obstacles, in steps to any of the eight neighbours. Of equally good cells it goes on
/// from the one that it saw first, so the same question always gets the same route. It touches nothing but itself, and
/// may work on any thread.
class AStarRoutePlanner {
public:
	explicit AStarRoutePlanner(int lineCount = 30, int columnCount = 51, CostGetter costGetter = SimpleCost);

	/// Cells outside the grid are ignored.
	void Initialize(const Cells &obstaclePoints);
	void AddObstacles(int x, int y) { Mark({x, y}, true); }
	void RemoveObstacles(int x, int y) { Mark({x, y}, false); }

	bool IsInside(Cell cell) const { return cell.x >= 0 && cell.x < columnCount && cell.y >= 0 && cell.y < lineCount; }

	/// All cells from the start to the destination; none where there is no way. Throws for an end outside the grid.
	std::optional<Cells> Plan(Cell start, Cell destination) const { return Plan(start, Cells{destination}); }
	/// To the destination that the search touches first.
	std::optional<Cells> Plan(Cell start, const Cells &destinations) const;

private:
	size_t IndexOf(Cell cell) const { return size_t(cell.x * lineCount + cell.y); }
	void Mark(Cell cell, bool isBlocked);

	int lineCount, columnCount;
	CostGetter costGetter;
	std::vector<char> obstacles;
};

} // namespace Routes
