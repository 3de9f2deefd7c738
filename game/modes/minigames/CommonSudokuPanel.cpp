/*
 * Lets the player fill a grid until its row and column sums match those of a grid drawn at random.
 * Init keeps only the sums of the drawn grid, so a different filling with equal sums wins too.
 * Each tap changes one cell and redraws the lamps.
 */
#include "game/modes/minigames/CommonSudokuPanel.h"

#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/places/islands/SumSlab.h"

namespace MiniGame_Common {

COMPONENT_NAME(CommonSudokuPanel)

void CommonSudokuPanel::Created() {
	OnClick("Content/Ret", &CommonSudokuPanel::AskToLeave);
	OnClick("Content/True", [this] {
		constexpr int LampsAreOut = 913; // a text
		SudokuRiddle::Sums(grid, figures) == hints ? Won() : Toast(LampsAreOut);
	});
	for (int cell = 0; cell < int(grid.size()); cell++)
		OnClick("Content/Sudoku/" + AsText(cell + 1), [this, cell] { FillInFigure(cell); });
}

void CommonSudokuPanel::Init(std::vector<int> FigureList, int limitTime, Action CallBack, Action failCallBack) {
	Await(std::move(CallBack), limitTime, std::move(failCallBack));
	figures = std::move(FigureList);
	// Nothing can be drawn from an empty list, and FillInFigure needs a first figure to fall back
	// on.
	if (figures.empty()) return Leave();
	hints = SudokuRiddle::Sums(SudokuRiddle::Draw(figures), figures);
	grid = {};
	InitSudoku();
	StartClock("Content/Time");
}

/// Once filled, a cell is never empty again.
void CommonSudokuPanel::FillInFigure(int cell) {
	int next = SudokuRiddle::Next(grid[cell], figures);
	grid[cell] = next ? next : figures.front();
	InitSudoku();
}

void CommonSudokuPanel::InitSudoku() {
	ShowAsReady(At("Content/True"), SumSlab::Show(*At("Content"), grid, hints, "Sudu2_Num_", figures));
}

} // namespace MiniGame_Common
