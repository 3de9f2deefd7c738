#pragma once

#include "game/world/places/PlacePanel.h"

/// All attributes of a boss, the basic and the advanced ones side by side. Opened by its name only.
class BossAttribPanel : public PlaceDialog<BossAttribPanel> {
public:
	void Init(int id);

	void Created() override { ClosesOn({"Ret", "True"}); }
};
