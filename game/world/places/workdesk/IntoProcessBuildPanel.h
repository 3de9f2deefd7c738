#pragma once

#include "game/world/places/PlacePanel.h"

/// The way to the work desk.
class IntoProcessBuildPanel : public PlaceDialog<IntoProcessBuildPanel> {
public:
	void Created() override;
};
