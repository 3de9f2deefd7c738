/*
 * Runs a number grid that lives in the island's shared sudokuInfo: a press on a cell steps its
 * value and redraws, and the True button tries Unlock. InitSudokuInfo comes before the cells are
 * bound, because the length of the list decides how many there are.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_SudokuPanel.h"

#include "engine/base/Texts.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "game/world/places/islands/SumSlab.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_SudokuPanel)

static SudokuInfo &Sudoku() { return VolcanicIsland::Instance->sudokuInfo; }

void VolcanicIsland_SudokuPanel::Created() {
	constexpr int LampsAreOut = 913, Title = 937;
	VolcanicIsland::Instance->InitSudokuInfo();
	SetText("Title", Word(Title));
	ClosesOn({"Ret"});
	OnClick("True", [this] { Unlock() ? Close() : Toast(LampsAreOut); });
	for (int cell = 0; cell < int(Sudoku().SudokuNumList.size()); cell++)
		OnClick("Sudoku/" + AsText(cell + 1), [this, cell] {
			// The cell is looked up by index at each press, so no reference into the list is kept
			// between presses.
			int &value = Sudoku().SudokuNumList[cell];
			value = SudokuRiddle::Next(value);
			InitSudoku();
		});
	InitSudoku();
}

void VolcanicIsland_SudokuPanel::InitSudoku() {
	ShowAsReady(At("True"), SumSlab::Show(*node, Sudoku().SudokuNumList, Sudoku().HintNumList, "Sudu2_Num_"));
}

bool VolcanicIsland_SudokuPanel::Unlock() {
	// Only the sums are compared, so any grid that yields them is accepted, not one fixed
	// solution.
	if (SudokuRiddle::Sums(Sudoku().SudokuNumList) != Sudoku().HintNumList) return false;
	VolcanicIsland::Instance->isOpenSudoku = true;
	IslandElement::Solve(WidgetID, IslandElement::YouGet);
	IslandElement::Report("完成数独");
	return true;
}

} // namespace VolcanicIsland
