#pragma once

#include "game/ui/dialogs/Dialog.h"

/// All that research has added so far.
class ResearchAddInfoPanel : public Dialog<ResearchAddInfoPanel> {
public:
	void Created() override;
};
