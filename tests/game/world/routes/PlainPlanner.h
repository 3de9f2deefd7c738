/*
 * Finds a route by always expanding the open cell with the lowest sum of cost so far and estimate,
 * and stops as soon as a neighbour is a destination. Plan keeps its cells in a deque and only
 * pointers to them in the open and closed lists. Ties go to the cell that was opened first.
 */
#pragma once

#include "game/world/routes/AStarRoutePlanner.h"

#include <algorithm>
#include <cstdlib>
#include <deque>

/// The same search with plain lists that are read from the front: slow, but plainly right. The real planner is checked
/// and measured against it.
class PlainPlanner {
public:
	using Cell = Routes::Cell;
	using Cells = Routes::Cells;

	PlainPlanner(int lines, int columns) : lines(lines), columns(columns), blocked(size_t(lines * columns)) {}
	void Initialize(const Cells &obstacles) {
		// Cells are numbered column by column: with 14 lines, (2, 3) is 2 * 14 + 3 = 31. IsFree
		// must count the same way.
		for (Cell cell : obstacles) blocked[size_t(cell.x * lines + cell.y)] = true;
	}

	std::optional<Cells> Plan(Cell start, const Cells &destinations) const {
		// A deque leaves its elements in place when it grows at the end, so the pointers in the
		// lists and in previous stay valid.
		std::deque<Seen> all{{start, nullptr, 0, 0}};
		std::vector<Seen *> open{&all.back()}, closed;
		while (!open.empty()) {
			Seen *current = *std::ranges::min_element(open, {}, [](Seen *one) { return one->g + one->h; });
			for (auto direction : Routes::AllCompassDirections) {
				Cell next = Routes::GetAdjacentPoint(current->cell, direction);
				if (!IsFree(next)) continue;
				int g = current->g + Routes::SimpleCost(current->cell, direction), h = Estimate(next, destinations);
				// Only neighbours are tested, never the start itself, so a route from a cell to
				// itself steps out and back.
				if (h == 0) return RouteOver(current, next);
				Seen *known = Among(open, next);
				if (!known) known = Among(closed, next);
				if (!known)
					open.push_back(&all.emplace_back(Seen{next, current, g, h}));
				else if (g < known->g)
					*known = {next, current, g, known->h};
			}
			std::erase(open, current);
			closed.push_back(current);
		}
		return {};
	}

private:
	struct Seen {
		Cell cell;
		Seen *previous;
		int g, h;
	};

	bool IsFree(Cell cell) const {
		return cell.x >= 0 && cell.x < columns && cell.y >= 0 && cell.y < lines &&
		       !blocked[size_t(cell.x * lines + cell.y)];
	}
	static Seen *Among(const std::vector<Seen *> &list, Cell cell) {
		auto found = std::ranges::find(list, cell, &Seen::cell);
		return found == list.end() ? nullptr : *found;
	}
	static int Estimate(Cell from, const Cells &destinations) {
		auto steps = [from](Cell to) { return std::abs(from.x - to.x) + std::abs(from.y - to.y); };
		return steps(std::ranges::min(destinations, {}, steps));
	}
	static Cells RouteOver(const Seen *last, Cell destination) {
		Cells route{destination};
		for (; last; last = last->previous) route.insert(route.begin(), last->cell);
		return route;
	}

	int lines, columns;
	std::vector<char> blocked;
};
