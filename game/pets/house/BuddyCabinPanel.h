#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The door of the pet house: it leads to the pets, their line-up, the shop, setting free, beginning anew, and the
/// house itself.
class BuddyCabinPanel : public Dialog<BuddyCabinPanel> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
};
