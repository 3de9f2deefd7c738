#pragma once

#include <array>

/// Nine cells whose rows and columns have to add up to six given numbers.
class SudokuRiddle {
public:
	using Grid = std::array<int, 9>;  ///< row by row; 0 is an empty cell
	using Lines = std::array<int, 6>; ///< three rows, then three columns
	static constexpr int Values[] = {1, 2, 3, 6, 9, 18, 27};

	static Lines Sums(const Grid &grid);
	static bool HasSolution(const Lines &hints);

	/// Gives a cell, counted from 0, its next value; after the last one it is empty.
	static void Turn(int cell);
	/// Notes the riddle as solved if it is.
	static bool Check();
};
