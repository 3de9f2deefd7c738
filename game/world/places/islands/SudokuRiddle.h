#pragma once

#include <array>
#include <span>

/// Nine cells whose rows and columns have to add up to six given numbers. The figures for them are given.
class SudokuRiddle {
public:
	using Grid = std::array<int, 9>;  ///< row by row; 0 is an empty cell
	using Lines = std::array<int, 6>; ///< three rows, then three columns
	using Figures = std::span<const int>;
	static constexpr int Values[] = {1, 2, 3, 6, 9, 18, 27}; ///< those of the slabs

	/// What is no figure counts as empty.
	static Lines Sums(const Grid &grid, Figures figures = Values);
	static bool HasSolution(const Lines &hints, Figures figures = Values);
	/// Any filling; its sums make a riddle.
	static Grid Draw(Figures figures = Values);
	/// The figure after this one, and after the last one 0. An empty cell begins with the first.
	static int Next(int value, Figures figures = Values);

	/// Gives a cell of the slab on its island, counted from 0, its next value.
	static void Turn(int cell);
	/// Notes the riddle as solved if it is.
	static bool Check();
};
