#pragma once

#include "game/world/places/PlacePanel.h"

/// The iron door, which yields to a key or a crowbar, and the room behind it.
class OpenDoorPanel : public PlaceDialog<OpenDoorPanel> {
public:
	void Created() override;
};
