#pragma once

#include "engine/ui/Panel.h"

#include <vector>

namespace ThreeConsumerGames {

/// Tells what the tools of a triple-tile game do. Layouts place it with <tilehelp>.
class ToolHelp : public Panel {
public:
	/// Those of the game; how to get more room in the slot is told in any case.
	void Show(const std::vector<int> &tools);

	void Created() override;
};

} // namespace ThreeConsumerGames
