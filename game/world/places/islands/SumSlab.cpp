/*
 * Draws a slab from its grid and hints, and reports whether all six sums match. The layout must
 * have every cell, number and lamp, since the nodes found are used unchecked.
 */
#include "game/world/places/islands/SumSlab.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"

bool SumSlab::Show(Node &in, const SudokuRiddle::Grid &grid, const SudokuRiddle::Lines &hints,
                   const std::string &pictures, SudokuRiddle::Figures figures) {
	for (int number = 1; int figure : grid) {
		auto picture = in.Find<Image>(Format("Sudoku/{0}/Image", number++));
		// An empty cell is hidden and keeps its old sprite; 18 loads the picture name with 18 at
		// its end.
		picture->node->Show(Util::ArrayContain(figures, figure));
		if (picture->node->Shown()) picture->sprite = LoadSprite::GetSudoku(pictures + AsText(figure));
	}
	SudokuRiddle::Lines sums = SudokuRiddle::Sums(grid, figures);
	for (int line = 0; int sum : sums) {
		int hint = hints[line++];
		in.Find<Text>("Num/" + AsText(line))->text = AsText(hint);
		in.Find<Image>("CueLight/" + AsText(line))->sprite =
		    LoadSprite::GetSudoku(sum == hint ? "Sudu_Light_2" : "Sudu_Light_1");
	}
	return sums == hints;
}
