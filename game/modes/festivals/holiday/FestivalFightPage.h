#pragma once

#include "engine/ui/Panel.h"

/// The festival's fights. Part of FestivalPanel.
class FestivalFightPage : public Panel {
public:
	void Created() override;
	void InitChallenge(int ShopID);

private:
	void ShowFight(int index);
	void OnClickItem(int index);

	int challenge = 0, ClickChallengeIndex = -1;
};
