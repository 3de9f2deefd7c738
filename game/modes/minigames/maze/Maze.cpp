/*
 * Carves a maze out of a closed grid and then closes part of it again. A recursive walk opens
 * rooms and the cells between them, and a second pass closes open cells at random as long as a
 * path search still gets from start to end. The walk has to come first, since the second pass can
 * only take away.
 */
#include "game/modes/minigames/maze/Maze.h"

#include "engine/base/Random.h"

#include <algorithm>
#include <array>

namespace Maze {

static constexpr std::array<Coordinate, 4> Directions{{{1, 0}, {0, -1}, {-1, 0}, {0, 1}}};

static Coordinate Step(Coordinate from, Coordinate way, int cells = 1) {
	return {from.x + way.x * cells, from.y + way.y * cells};
}

Maze::Maze(int width, int height, Coordinate start, Coordinate end)
    : Width(width), Height(height), StartPoint(start), EndPoint(end), open(size_t(width) * size_t(height)) {
	Set(start, true);
	Set(end, true);
	GenerateMaze(start);
	AddRandomWalls();
}

/// The outer ring stays closed.
bool Maze::IsInBounds(Coordinate cell) const {
	return cell.x > 0 && cell.y > 0 && cell.x < Width - 1 && cell.y < Height - 1;
}

// From room (1, 1) the way (1, 0) leads to (3, 1) and opens (2, 1) between them. A room that is
// already open is not entered again, which also ends the recursion.
void Maze::GenerateMaze(Coordinate room) {
	Set(room, true);
	rooms.push_back(room);
	auto ways = Directions;
	// Shuffles the four ways evenly, so that each room tries them in an order of its own.
	for (size_t left = ways.size(); left > 1; left--) std::swap(ways[left - 1], ways[Random::Range(0, int(left))]);
	for (Coordinate way : ways) {
		Coordinate next = Step(room, way, 2);
		if (!IsInBounds(next) || IsOpen(next)) continue;
		Set(Step(room, way), true);
		GenerateMaze(next);
	}
}

void Maze::AddRandomWalls() {
	constexpr int Tenths = 10, Closed = 6;
	for (int x = 0; x < Width; x++)
		for (int y = 0; y < Height; y++) {
			// About six in ten of the open cells are tried.
			if (!IsOpen({x, y}) || Random::Range(0, Tenths) >= Closed) continue;
			Set({x, y}, false);
			// Start and end are restored here too, since the search fails when either is closed.
			if (!IsPathAvailable()) Set({x, y}, true);
		}
}

// A search in depth with its own stack. A cell can be pushed by several neighbours, and `seen`
// drops the repeats. The bounds are tested first, because `seen` is indexed by the cell.
bool Maze::IsPathAvailable() const {
	std::vector<bool> seen(open.size());
	std::vector<Coordinate> next{StartPoint};
	while (!next.empty()) {
		Coordinate cell = next.back();
		next.pop_back();
		if (!IsInBounds(cell) || !IsOpen(cell) || seen[cell.y * Width + cell.x]) continue;
		if (cell == EndPoint) return true;
		seen[cell.y * Width + cell.x] = true;
		for (Coordinate way : Directions) next.push_back(Step(cell, way));
	}
	return false;
}

} // namespace Maze
