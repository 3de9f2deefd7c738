#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The altar: its level, what it asks for at a wall, and the attributes into which the player puts its points.
class LostLandAltarPanel : public Dialog<LostLandAltarPanel> {
public:
	void Created() override;

private:
	void Refresh();
	void ShowAttributes();
	void OnClickMain();
	void OnClickAttribute(int attribute);
	void OnClickReset();
	void ShowCarried();
	float CarriedShare() const;
};
