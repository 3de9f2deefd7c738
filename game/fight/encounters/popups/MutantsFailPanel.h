#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The shape in the fog has beaten the hero, and lets him go.
class MutantsFailPanel : public Dialog<MutantsFailPanel> {
public:
	void Created() override;
};
