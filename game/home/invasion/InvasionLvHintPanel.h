#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// Describes a level of the home invasion: its monsters (page 1), their talents, and how stars are won.
class InvasionLvHintPanel : public Dialog<InvasionLvHintPanel> {
public:
	void Init(int lv, int type) { NotYet(); }
};
