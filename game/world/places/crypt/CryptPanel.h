#pragma once

#include "game/world/places/PlacePanel.h"

/// What the two screens of the crypt both show: how deep the hero is, and who guards that storey.
class CryptPanel : public PlacePanel {
protected:
	void ShowStorey();
};
