#pragma once

#include "game/world/places/PlacePanel.h"

/// The way into the jigsaw.
class IntoJigsawPanel : public PlaceDialog<IntoJigsawPanel> {
public:
	void Created() override;
};
