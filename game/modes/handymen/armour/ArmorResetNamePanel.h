#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Gives the armour a name.
class ArmorResetNamePanel : public Dialog<ArmorResetNamePanel> {
public:
	void Created() override;

private:
	void OnClickTrue();
};
