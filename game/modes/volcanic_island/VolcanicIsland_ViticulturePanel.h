#pragma once

#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

namespace VolcanicIsland {

/// The vineyard of the volcanic island.
class VolcanicIsland_ViticulturePanel : public Panel {
public:
	/// Its tutorial is over. When it was skipped, the screen closes too.
	static void FinishGuide(bool isPass) { NotYet(); }
};

} // namespace VolcanicIsland
