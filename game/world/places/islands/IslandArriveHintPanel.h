#pragma once

#include "game/world/places/PlacePanel.h"

/// Reminds the player on an island that its energy is still to be measured. With nothing to say it closes itself.
class IslandArriveHintPanel : public PlaceDialog<IslandArriveHintPanel> {
public:
	void Created() override;
	void FirstFrame() override;

	static bool HasSomethingToSay();
};
