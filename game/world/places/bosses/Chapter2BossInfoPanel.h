#pragma once

#include "game/world/places/PlacePanel.h"

/// A boss of the second chain. These are fought from wherever the hero stands.
class Chapter2BossInfoPanel : public PlaceDialog<Chapter2BossInfoPanel> {
public:
	void Init(int id);

	void Created() override;

private:
	int BossID = 0;
};
