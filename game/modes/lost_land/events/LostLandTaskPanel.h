#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Somebody on the way who wants something, and gives something for it.
class LostLandTaskPanel : public Dialog<LostLandTaskPanel> {
public:
	void Init(int event);

	void Created() override;

private:
	void OnClickTrueBtn();

	int EventIndex = -1;
};
