#pragma once

#include "game/modes/exploration/lava/LavaRelicPanel.h"

namespace NewMap_2::LavaMap {

/// The fourth relic: somebody guards it.
class LavaRelic4Panel : public Dialog<LavaRelic4Panel, LavaRelicPanel> {
public:
	void Created() override;
};

} // namespace NewMap_2::LavaMap
