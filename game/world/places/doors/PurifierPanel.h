#pragma once

#include "game/world/places/PlacePanel.h"

/// The water purifier, which is mended once, on the spot.
class PurifierPanel : public PlaceDialog<PurifierPanel> {
public:
	void Created() override;

private:
	void Init();
};
