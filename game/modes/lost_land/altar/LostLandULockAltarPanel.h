#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The altar before it has been woken on the present map, and what that takes.
class LostLandULockAltarPanel : public Dialog<LostLandULockAltarPanel> {
public:
	void Created() override;
};
