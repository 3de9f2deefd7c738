#pragma once

#include "game/modes/exploration/lava/LavaRelicPanel.h"

namespace NewMap_2::LavaMap {

/// The third relic: four stone figures that light up when they are touched. A tablet hints at the order.
class LavaRelic3Panel : public Dialog<LavaRelic3Panel, LavaRelicPanel> {
public:
	void Created() override;

private:
	void ShowFigures();
	void Lighten(int figure);
	void ResetAnswer();
	void ShowPuzzle();
	Task UpdatePuzzle();
};

} // namespace NewMap_2::LavaMap
