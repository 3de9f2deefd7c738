#pragma once

#include "game/world/places/PlacePanel.h"

/// All attributes of a boss, the basic and the advanced ones side by side.
class BossAttribPanel : public PlaceDialog<BossAttribPanel> {
public:
	void Init(int id);

	void Created() override { ClosesOn({"Ret", "True"}); }
};
