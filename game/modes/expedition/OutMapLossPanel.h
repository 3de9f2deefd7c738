#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What a defeat on an expedition has taken from the bag. Opened by its name only.
class OutMapLossPanel : public Dialog<OutMapLossPanel> {
public:
	void Init(int mapID) { MapID = mapID; }
	/// Takes the losses of that map, and lists them.
	void InitLossList();

	void Created() override;

private:
	int MapID = 0;
};
