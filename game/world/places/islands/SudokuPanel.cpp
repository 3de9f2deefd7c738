/*
 * Runs the slab riddle over three pages: the introduction, the cells and the solved text. Each
 * click on a cell goes through SudokuRiddle::Turn into the saved progress, and InitSudoku redraws
 * from there, so the panel keeps no figures of its own. InitSudokuInfo has to come before the
 * first InitSudoku, which reads that record.
 */
#include "game/world/places/islands/SudokuPanel.h"

#include "engine/base/Texts.h"
#include "game/items/readers/Reading.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "game/world/places/islands/SumSlab.h"
#include "tables/nine_cells_sudoku.h"

COMPONENT_NAME(SudokuPanel)
SCREEN(SudokuPanel, .world = Screen::SlowAsMenu)

namespace {
enum Page : int { Introduction = 1, Cells, Solved };
enum : int { SlabSinks = 909, FogGathers = 910, LampsAreOut = 913, SitDown = 1037 };
} // namespace

void SudokuPanel::Created() {
	Chapter2SystemModule::InitSudokuInfo();
	ClosesOn({"1/Ret", "2/Ret", "3/True"});
	OnClick("1/True", [this] {
		if (!SetsOutFor(Places::Sudoku)) ShowPage(Cells);
	});
	// Check counts the saved figures again, so an early click only brings up the toast.
	OnClick("2/UnLock", [this] { SudokuRiddle::Check() ? ShowPage(Solved) : Toast(LampsAreOut); });
	for (int cell = 0; cell < int(SudokuRiddle::Grid().size()); cell++)
		OnClick("2/Sudoku/" + AsText(cell + 1), [this, cell] {
			// Nodes are named 1 to 9 while Turn counts from 0, hence the + 1 in the path alone.
			SudokuRiddle::Turn(cell);
			InitSudoku();
		});
	if (auto *row = CSV::nine_cells_sudoku::Get(1))
		for (const char *title : {"1/Title", "3/Title"}) SetDesc(title, row->res_name());
	SetText("3/Desc", Reading::Lines({SlabSinks, FogGathers}));
	LabelButton("1/True", Places::Sudoku, SitDown);
	InitSudoku();
	ShowPage(Introduction);
}

void SudokuPanel::InitSudoku() {
	const SudokuInfo &sudoku = WorldRecords::Progress().sudokuInfo;
	ShowAsReady(At("2/UnLock"), SumSlab::Show(*At("2"), sudoku.SudokuNumList, sudoku.HintNumList, "Sudu_Num_"));
}
