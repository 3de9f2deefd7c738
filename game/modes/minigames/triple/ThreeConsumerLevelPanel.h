#pragma once

#include "engine/ui/Panel.h"

namespace ThreeConsumerGames {

/// All levels of the triple-tile game, to be played in any order. Opened by its name only.
class ThreeConsumerLevelPanel : public Panel {
public:
	void Created() override;
};

} // namespace ThreeConsumerGames
