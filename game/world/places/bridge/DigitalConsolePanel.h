#pragma once

#include "game/world/places/PlacePanel.h"

/// The data console: first its three desks, then the slot for sunlight that lifts the fog.
class DigitalConsolePanel : public PlaceDialog<DigitalConsolePanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void Init();
	void SetMaterialInfo();
	void InitState_2();
	void WatchDesks();
	void LongClickMaterial(int desk);

	double ClickHintST = -1; ///< when a hold from afar was last answered, in real seconds
};
