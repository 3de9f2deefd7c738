/*
 * Does the arithmetic of the nine-cell riddle and applies it to the saved slab. Sums is the
 * measure for both HasSolution and Check, while Next gives Turn its order of figures.
 */
#include "game/world/places/islands/SudokuRiddle.h"

#include "engine/base/Random.h"
#include "game/app/Util.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"

#include <algorithm>

using WorldRecords::Progress;

SudokuRiddle::Lines SudokuRiddle::Sums(const Grid &grid, Figures figures) {
	Lines sums{};
	for (int cell = 0; cell < int(grid.size()); cell++) {
		int value = Util::ArrayContain(figures, grid[cell]) ? grid[cell] : 0;
		// Cell 5 is in the second row and third column, so it adds to sums[1] and sums[5].
		sums[cell / 3] += value;
		sums[3 + cell % 3] += value;
	}
	return sums;
}

bool SudokuRiddle::HasSolution(const Lines &hints, Figures figures) {
	// Without figures there is no least or most to take, so this has to come first.
	if (figures.empty()) return false;
	auto [least, most] = std::ranges::minmax(figures);
	if (std::ranges::any_of(hints, [=](int hint) { return hint < 3 * least || hint > 3 * most; })) return false;
	// Four cells settle the other five.
	for (int a : figures)
		for (int b : figures)
			for (int d : figures)
				for (int e : figures) {
					// With a first row of 6, a = b = 1 gives c = 4. That is no figure, so Sums
					// counts it as 0 and the row fails. The third row's hint is used only in this
					// comparison.
					int c = hints[0] - a - b, f = hints[1] - d - e;
					if (Sums({a, b, c, d, e, f, hints[3] - a - d, hints[4] - b - e, hints[5] - c - f}, figures) ==
					    hints)
						return true;
				}
	return false;
}

SudokuRiddle::Grid SudokuRiddle::Draw(Figures figures) {
	Grid grid;
	// The upper bound has to be exclusive, as size() is one past the last index.
	for (int &cell : grid) cell = figures[Random::Range(0, int(figures.size()))];
	return grid;
}

int SudokuRiddle::Next(int value, Figures figures) {
	auto present = std::ranges::find(figures, value);
	if (present == figures.end()) return figures.front();
	return ++present == figures.end() ? 0 : *present;
}

void SudokuRiddle::Turn(int cell) {
	int &value = Progress().sudokuInfo.SudokuNumList.at(cell);
	value = Next(value);
}

bool SudokuRiddle::Check() {
	if (Sums(Progress().sudokuInfo.SudokuNumList) != Progress().sudokuInfo.HintNumList) return false;
	Progress().IsOpenSudoku = true;
	Milestones::Reach(Milestones::Sudoku, {"数独玩法_完成", "巨型变异人_开启"});
	return true;
}
