#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The maps of the Lost Land, one at a time: how far each is explored, and what it may yield. From here the explorer
/// goes to pack.
class LostLandPanel : public Dialog<LostLandPanel> {
public:
	void Created() override;

private:
	void AddMaps();
	void Show(int map);
	void OnClickNextBtn();

	int ClickMapID = 0;
};
