#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Panel.h"
#include "game/home/invasion/rules/Lattice.h"

/// Lets a finger drag the model of what is being placed from cell to cell; not during the tutorial.
class HomeBuildModeMove : public Panel {
public:
	Signal<Cell> ModelMoveEvent;

	/// The cell of the invasion's map on which the finger is.
	static Cell CellUnderFinger();

	void Created() override;
	void Frame() override;
	void Hidden() override { IsStartMove = false; }

private:
	bool IsStartMove = false;
};
