#pragma once

#include "game/world/places/PlacePanel.h"

/// The altar, which wants the turtles' scutes and wakes the old tortoise.
class AltarsPanel : public PlaceDialog<AltarsPanel> {
public:
	void Created() override;

private:
	void OnClickTrueBtn();
};
