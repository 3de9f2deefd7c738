#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The hut at home, from which the player looks after his helpers, sends them out, and fights where they call him.
class HandymanPanel : public Dialog<HandymanPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
};
