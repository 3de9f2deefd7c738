#pragma once

#include "game/world/places/PlacePanel.h"

/// The slab with nine cells. A lamp lights up for each row and column that has its sum.
class SudokuPanel : public PlaceDialog<SudokuPanel> {
public:
	void Created() override;

private:
	void InitSudoku();
};
