#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Raises the levels of the suit's six places.
class ArmorStrengthPanel : public Dialog<ArmorStrengthPanel> {
public:
	void Init();

	void Created() override;

private:
	int ClickPartIndex = 1;
};
