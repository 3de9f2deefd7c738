#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Five pages that tell how to explore. The last one flies to the button that opens them again.
class AutumnGuidePanel : public Dialog<AutumnGuidePanel> {
public:
	void Created() override;

private:
	void Turn(bool forwards);
	void ShowArrows(int page);
	void OnClickButton();
	void MoveAnimation();
};
