#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// The book of all pets that there are.
class BuddyCabinBookPanel : public Dialog<BuddyCabinBookPanel> {
public:
	void Init_All() { NotYet(); }
};
