#pragma once

#include "engine/ui/Panel.h"

namespace Puzzle {

/// Which number of the colouring puzzle stands for which colour.
class Puzzle_ColorHint : public Panel {
public:
	void Created() override;
};

} // namespace Puzzle
