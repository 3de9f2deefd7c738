#pragma once

#include "game/world/places/PlacePanel.h"

/// A boss of the first chain: the hero goes there and fights it.
class BossInfoPanel : public PlaceDialog<BossInfoPanel> {
public:
	void Init(int BossID);

	void Created() override;

private:
	void OnClickBtn();

	int ThisBossID = 0;
};
