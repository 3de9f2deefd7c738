#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The tide crab is beaten, and hands over the tape that it kept.
class MutantsWinPanel : public Dialog<MutantsWinPanel> {
public:
	void Created() override;
};
