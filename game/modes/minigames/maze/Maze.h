#pragma once

#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace Maze {

/// A maze made anew: rooms lie two cells apart, and a walk that goes back only where it must joins them. Afterwards it
/// closes what nobody needs between start and end. An end on the outer ring cannot be reached by that test, so that
/// everything stays open.
class Maze {
public:
	Maze(int width, int height, Coordinate start, Coordinate end);

	bool IsOpen(Coordinate cell) const { return IsOnGrid(cell) && open[cell.y * Width + cell.x]; }
	/// The rooms in the order in which they were entered, the start first.
	const std::vector<Coordinate> &PathPoints() const { return rooms; }

private:
	void GenerateMaze(Coordinate room);
	void AddRandomWalls();
	bool IsPathAvailable() const;

	bool IsOnGrid(Coordinate cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < Width && cell.y < Height; }
	bool IsInBounds(Coordinate cell) const;
	void Set(Coordinate cell, bool isOpen) { open[cell.y * Width + cell.x] = isOpen; }

	int Width, Height;
	Coordinate StartPoint, EndPoint;
	std::vector<bool> open;
	std::vector<Coordinate> rooms;
};

} // namespace Maze
