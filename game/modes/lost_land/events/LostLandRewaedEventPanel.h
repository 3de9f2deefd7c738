#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Something that lies there for whoever meets its conditions.
class LostLandRewaedEventPanel : public Dialog<LostLandRewaedEventPanel> {
public:
	void Init(int event);

	void Created() override;

private:
	void OnClickGetReward();

	int EventIndex = -1;
};
