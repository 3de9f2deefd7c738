#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The parts in the bag that fit a form, the best first.
class ArmorPartBagPanel : public Dialog<ArmorPartBagPanel> {
public:
	/// For one place, or for all of them with 0.
	void Init(int form, int place);

	void Created() override;
};
