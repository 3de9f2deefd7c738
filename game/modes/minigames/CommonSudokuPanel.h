#pragma once

#include "game/modes/minigames/TimedGame.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/places/islands/SudokuRiddle.h"

namespace MiniGame_Common {

/// A sudoku of sums: each tap gives a cell its next figure, and a lamp lights up for each row and column that adds up.
class CommonSudokuPanel : public Dialog<CommonSudokuPanel, TimedGame> {
public:
	/// Seconds, or 0 for no limit. After a success it is up to the opener to close it.
	void Init(std::vector<int> FigureList, int limitTime, Action CallBack, Action failCallBack);

	void Created() override;

private:
	void FillInFigure(int cell);
	void InitSudoku();

	std::vector<int> figures;
	SudokuRiddle::Lines hints{};
	SudokuRiddle::Grid grid{};
};

} // namespace MiniGame_Common
