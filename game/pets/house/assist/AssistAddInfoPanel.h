#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Explains assisting, and lists what it adds to each kind of attack.
class AssistAddInfoPanel : public Dialog<AssistAddInfoPanel> {
public:
	void Created() override;
};
