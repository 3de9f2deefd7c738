#pragma once

#include "game/world/places/PlacePanel.h"

/// What the player finds at the bottom of the crypt: the energy detection begins.
class OpenEnergyDetectionPanel : public PlaceDialog<OpenEnergyDetectionPanel> {
public:
	void Created() override;
};
