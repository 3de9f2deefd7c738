#pragma once

#include "game/world/places/PlacePanel.h"

/// The broken bridge. One stage is repaired at a visit; its materials are taken when the bar is full.
class BridgePanel : public PlaceDialog<BridgePanel> {
public:
	void Created() override;

private:
	void Init();
	void OnClickRepair();
	Task Repair();

	bool IsFinshRepair = false; ///< there is no more to do at this visit
};
