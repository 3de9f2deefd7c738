#pragma once

#include "game/world/places/PlacePanel.h"

/// One of the three energy stones. Each takes an energy core.
class EnergyStonePanel : public PlaceDialog<EnergyStonePanel> {
public:
	/// Stone 1 to 3.
	void Init(int id);

	void Created() override;

private:
	void OnClickTrueBtn();

	int StoneID = 0;
};
