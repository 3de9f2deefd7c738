#pragma once

#include "game/ui/dialogs/Dialog.h"

/// All about one part of the armour. It can be worn from here, or replaced.
class ArmorInfoPanel : public Dialog<ArmorInfoPanel> {
public:
	enum Mode { LookedAt, Worn, InBag };
	void Init(int part, int mode);

	void Created() override;

private:
	void OnClickTrue();
	void Equip();

	int part = 0, FunctionType = LookedAt;
};
