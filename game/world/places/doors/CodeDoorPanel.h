#pragma once

#include "game/world/places/PlacePanel.h"

/// The door with eight dials. The grid above them marks the code, and digits can also be bought.
class CodeDoorPanel : public PlaceDialog<CodeDoorPanel> {
public:
	void Created() override;

private:
	void BuildLock();
	void ShowDials();
	void Turn(int position, int by);
	void OnClickGetCodeBtn();
	void OnClickGetCode();
	void OnClickUnLockBtn();
};
