#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The armour suit: its parts, what they add, and what the hero gets of it.
class ArmorPanel : public Dialog<ArmorPanel> {
public:
	void Init();

	void Created() override;

private:
	void ShowAttributes();
	void OnClickPlace(int place);

	int FormIndex = 1;
};
