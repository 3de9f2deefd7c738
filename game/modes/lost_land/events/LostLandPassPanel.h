#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A hidden path, on which the explorer gets on for free.
class LostLandPassPanel : public Dialog<LostLandPassPanel> {
public:
	void Init(int event);

	void Created() override;

private:
	int EventIndex = -1;
};
