/*
 * Searches a grid for a route with A*, keeping only the obstacles between calls. Plan puts the
 * start into a RoutePlanData of its own, then repeatedly closes the cheapest open node and adds or
 * improves its neighbours. A table from cell to node number keeps a cell from being added twice.
 * The search ends as soon as a neighbour is a destination, and the route is read back through the
 * previous nodes.
 */
#include "game/world/routes/AStarRoutePlanner.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <queue>
#include <stdexcept>

namespace Routes {

namespace {

// Stands for no node: before the start of a route, in a cell not yet seen, and when nothing is
// left open.
constexpr int Nobody = -1;

/// The cells that a search has seen, numbered in that order.
class RoutePlanData {
public:
	// costG is the cost of the way so far, costH the estimate of what remains; their sum orders
	// the heap.
	struct AStarNode {
		Cell location;
		int previous, costG, costH;
		bool isClosed = false;
	};
	std::vector<AStarNode> nodes;

	int Add(AStarNode node) {
		nodes.push_back(node);
		Queue(int(nodes.size()) - 1);
		return int(nodes.size()) - 1;
	}

	/// A closed node takes the better way too, but is not opened again.
	void Improve(int number, int previous, int costG) {
		AStarNode &node = nodes[number];
		if (costG >= node.costG) return;
		node.previous = previous;
		node.costG = costG;
		if (!node.isClosed) Queue(number);
	}

	/// Closes the cheapest open node. An improved node stands in the heap twice; its older entry is passed over.
	int TakeNext() {
		// The entry returned is not popped here. Its node is closed by then, so the next call
		// passes over it and removes it.
		for (; !open.empty(); open.pop()) {
			int number = open.top().second;
			if (nodes[number].isClosed) continue;
			nodes[number].isClosed = true;
			return number;
		}
		return Nobody;
	}

	// The destination has no node yet, so it is put in first, followed by the nodes from the last
	// back to the start; reversing gives the order from start to destination.
	Cells RouteOver(int last, Cell destination) const {
		Cells route{destination};
		for (int number = last; number != Nobody; number = nodes[number].previous)
			route.push_back(nodes[number].location);
		std::ranges::reverse(route);
		return route;
	}

private:
	void Queue(int number) { open.emplace(nodes[number].costG + nodes[number].costH, number); }

	using Entry = std::pair<int, int>; ///< cost and number
	// std::greater puts the smallest pair on top. With equal costs the lower number wins, which is
	// the node seen earlier.
	std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
};

// Counts columns plus rows: from (2, 3) to (5, 1) it is 3 + 2 = 5. Zero means that the cell is
// itself a destination. An empty list would give INT_MAX, but Plan returns before that.
int StepsToNearest(Cell from, const Cells &destinations) {
	int least = INT_MAX;
	for (Cell to : destinations) least = std::min(least, std::abs(from.x - to.x) + std::abs(from.y - to.y));
	return least;
}

} // namespace

Cell GetAdjacentPoint(Cell current, CompassDirections direction) {
	// Indexed by the value of CompassDirections, so both must keep the same order: North is 1 and
	// gives {0, 1}.
	static constexpr Cell Steps[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
	return size_t(direction) < std::size(Steps) ? current + Steps[size_t(direction)] : current;
}

int SimpleCost(Cell, CompassDirections direction) {
	// The straight directions have odd values and the diagonal ones even: North is 1 and costs 10,
	// NorthEast is 2 and costs 14.
	return direction == CompassDirections::NotSet ? 0 : int(direction) % 2 == 1 ? 10 : 14;
}

AStarRoutePlanner::AStarRoutePlanner(int lineCount, int columnCount, CostGetter costGetter)
    : lineCount(lineCount), columnCount(columnCount), costGetter(costGetter),
      obstacles(size_t(lineCount * columnCount)) {}

void AStarRoutePlanner::Initialize(const Cells &obstaclePoints) {
	for (Cell cell : obstaclePoints) Mark(cell, true);
}

void AStarRoutePlanner::Mark(Cell cell, bool isBlocked) {
	if (IsInside(cell)) obstacles[IndexOf(cell)] = isBlocked;
}

std::optional<Cells> AStarRoutePlanner::Plan(Cell start, const Cells &destinations) const {
	if (!IsInside(start) || !std::ranges::all_of(destinations, [this](Cell cell) { return IsInside(cell); }))
		throw std::invalid_argument("StartPoint or Destination not in the current map!");
	if (destinations.empty()) return {};

	RoutePlanData search;
	std::vector<int> numberAt(obstacles.size(), Nobody);
	numberAt[IndexOf(start)] = search.Add({start, Nobody, 0, 0});
	for (int current; (current = search.TakeNext()) != Nobody;) {
		// A copy, since Add may move the nodes in memory while the neighbours are being looked at.
		Cell here = search.nodes[current].location;
		for (CompassDirections direction : AllCompassDirections) {
			Cell next = GetAdjacentPoint(here, direction);
			// Destinations are tested only after this, so one that is an obstacle is never
			// reached. A diagonal step looks only at the cell it leads to, not at the two beside
			// it.
			if (!IsInside(next) || obstacles[IndexOf(next)]) continue;
			int costH = StepsToNearest(next, destinations);
			if (costH == 0) return search.RouteOver(current, next);
			int costG = search.nodes[current].costG + costGetter(here, direction);
			// The reference points into numberAt, so the assignment below also marks the cell as
			// seen.
			if (int &number = numberAt[IndexOf(next)]; number == Nobody)
				number = search.Add({next, current, costG, costH});
			else
				search.Improve(number, current, costG);
		}
	}
	return {};
}

} // namespace Routes
