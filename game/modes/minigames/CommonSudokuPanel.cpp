#include "game/modes/minigames/CommonSudokuPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"

namespace MiniGame_Common {

COMPONENT_NAME(CommonSudokuPanel)

void CommonSudokuPanel::Created() {
	OnClick("Content/Ret", &CommonSudokuPanel::Leave);
	OnClick("Content/True", [this] {
		if (SudokuRiddle::Sums(grid, figures) == hints) Won();
	});
	for (int cell = 0; cell < int(grid.size()); cell++)
		OnClick("Content/Sudoku/" + AsText(cell + 1), [this, cell] { FillInFigure(cell); });
}

void CommonSudokuPanel::Init(std::vector<int> FigureList, int limitTime, Action CallBack, Action failCallBack) {
	Await(std::move(CallBack), limitTime, std::move(failCallBack));
	figures = std::move(FigureList);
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
	for (int number = 1; int figure : grid) {
		NodeRef picture = At(Format("Content/Sudoku/{0}/Image", number++));
		picture->Show(figure > 0);
		if (figure > 0) picture->Find<Image>("")->sprite = LoadSprite::GetSudoku("Sudu2_Num_" + AsText(figure));
	}
	for (int line = 0; int sum : SudokuRiddle::Sums(grid, figures)) {
		int hint = hints[line++];
		SetText("Content/Num/" + AsText(line), AsText(hint));
		Find<Image>("Content/CueLight/" + AsText(line))->sprite =
		    LoadSprite::GetSudoku(sum == hint ? "Sudu_Light_2" : "Sudu_Light_1");
	}
}

} // namespace MiniGame_Common
