#pragma once

#include "game/world/places/PlacePanel.h"

/// What has gathered in the crypt. It is the player's as soon as the panel opens.
class HangUpPanel : public PlaceDialog<HangUpPanel> {
public:
	void Created() override;

private:
	void ShowFixedRewards();
};
