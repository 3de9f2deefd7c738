#pragma once

#include "game/world/places/PlacePanel.h"

/// One of the two energy locks beside the butterflies. Each is closed with one piece of a material.
class EnergyLockPanel : public PlaceDialog<EnergyLockPanel> {
public:
	/// Lock 1 or 2.
	void Init(int PointID);

	void Created() override;

private:
	void OnClickBtn();

	int lock = 1;
};
