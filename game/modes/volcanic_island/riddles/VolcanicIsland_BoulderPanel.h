#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace VolcanicIsland {

/// A boulder with a faded painting, which the picture puzzle asks for.
class VolcanicIsland_BoulderPanel : public Dialog<VolcanicIsland_BoulderPanel> {
public:
	void Created() override;
};

} // namespace VolcanicIsland
