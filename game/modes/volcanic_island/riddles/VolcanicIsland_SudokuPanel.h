#pragma once

#include "game/world/places/PlacePanel.h"

namespace VolcanicIsland {

/// The number grid that guards the way to the nest.
class VolcanicIsland_SudokuPanel : public PlaceDialog<VolcanicIsland_SudokuPanel> {
public:
	static constexpr int WidgetID = 500022;

	void Created() override;

	/// Ends the riddle if every row and column has its sum.
	static bool Unlock();

private:
	void InitSudoku();
};

} // namespace VolcanicIsland
