#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells what opens a locked assist slot.
class UnLockHintPanel : public Dialog<UnLockHintPanel> {
public:
	void Init(std::string info);

	void Created() override;
};
