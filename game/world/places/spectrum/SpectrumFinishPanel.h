#pragma once

#include "game/world/places/PlacePanel.h"

/// Says that all three stones of the spectrum are open.
class SpectrumFinishPanel : public PlaceDialog<SpectrumFinishPanel> {
public:
	void Created() override;
};
