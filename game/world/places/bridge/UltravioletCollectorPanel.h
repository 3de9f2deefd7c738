#pragma once

#include "game/world/places/PlacePanel.h"

/// The sunlight collector in the bag. It holds the light of one hour, for the data console.
class UltravioletCollectorPanel : public PlaceDialog<UltravioletCollectorPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void OnClickCollect();
	Task Collect();

	int CollectHour = 0; ///< of the tap, whatever the clock shows when the bar is full
};
