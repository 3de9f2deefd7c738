#pragma once

#include "game/world/places/PlacePanel.h"

/// The stone table at the end of the first chain. Opening the panel searches it.
class StoneDropPanel : public PlaceDialog<StoneDropPanel> {
public:
	void Created() override;
	void FirstFrame() override;
};
