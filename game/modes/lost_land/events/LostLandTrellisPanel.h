#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells about a box of the map: its level, and what may happen there.
class LostLandTrellisPanel : public Dialog<LostLandTrellisPanel> {
public:
	void Init(int box);

	void Created() override;
};
