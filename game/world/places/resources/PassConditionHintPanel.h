#pragma once

#include "game/world/places/PlacePanel.h"

/// What it takes to pass a scene, and how much of that is done.
class PassConditionHintPanel : public PlaceDialog<PassConditionHintPanel> {
public:
	void Init(int SceneID);

	void Created() override { ClosesOn({"True"}); }
};
