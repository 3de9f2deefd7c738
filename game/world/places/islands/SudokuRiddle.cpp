#include "game/world/places/islands/SudokuRiddle.h"

#include "game/app/Util.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"

#include <algorithm>

using WorldRecords::Progress;

SudokuRiddle::Lines SudokuRiddle::Sums(const Grid &grid) {
	Lines sums{};
	for (int cell = 0; cell < int(grid.size()); cell++) {
		int value = Util::ArrayContain(Values, grid[cell]) ? grid[cell] : 0;
		sums[cell / 3] += value;
		sums[3 + cell % 3] += value;
	}
	return sums;
}

bool SudokuRiddle::HasSolution(const Lines &hints) {
	constexpr int Least = 3, Most = 81;
	if (std::ranges::any_of(hints, [](int hint) { return hint < Least || hint > Most; })) return false;
	// Four cells settle the other five.
	for (int a : Values)
		for (int b : Values)
			for (int d : Values)
				for (int e : Values) {
					int c = hints[0] - a - b, f = hints[1] - d - e;
					if (Sums({a, b, c, d, e, f, hints[3] - a - d, hints[4] - b - e, hints[5] - c - f}) == hints)
						return true;
				}
	return false;
}

void SudokuRiddle::Turn(int cell) {
	int &value = Progress().sudokuInfo.SudokuNumList.at(cell);
	auto next = std::ranges::upper_bound(Values, value);
	value = next == std::end(Values) ? 0 : *next;
}

bool SudokuRiddle::Check() {
	if (Sums(Progress().sudokuInfo.SudokuNumList) != Progress().sudokuInfo.HintNumList) return false;
	Progress().IsOpenSudoku = true;
	Milestones::Reach(Milestones::Sudoku, {"数独玩法_完成", "巨型变异人_开启"});
	return true;
}
