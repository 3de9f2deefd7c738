#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace VolcanicIsland {

/// The keys on the stele. They show nothing of what was typed: the detonator's wheels do, and only there it is tried or
/// wiped.
class VolcanicIsland_StelePanel : public Dialog<VolcanicIsland_StelePanel> {
public:
	void Created() override;

private:
	void OnClickKey(NodeRef key);
};

} // namespace VolcanicIsland
