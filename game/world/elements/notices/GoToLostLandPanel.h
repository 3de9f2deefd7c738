#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks whether the player wants to leave for the Lost Land.
class GoToLostLandPanel : public Panel {
public:
	void Created() override;

private:
	void OnClickBtn();
	void OnClickRet();
};
