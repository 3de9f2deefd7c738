#pragma once

#include "game/ui/dialogs/Dialog.h"

/// One skill of the camp: what it does, what it takes, and the button that learns it.
class LostLandSkillPanel : public Dialog<LostLandSkillPanel> {
public:
	void Init(int skill);

	void Created() override;

private:
	void OnClickTrueBtn();

	int SkillID = 0;
};
