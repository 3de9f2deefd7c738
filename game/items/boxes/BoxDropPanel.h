#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A box that was found: gives the player what is in it, and shows it.
class BoxDropPanel : public Dialog<BoxDropPanel> {
public:
	void Created() override;
	/// A row of box_drop.
	void Init(int WayID);
	static std::string GetDescString(); ///< how it was found, each time another way

private:
	void ShowProp(int count);
	void OnClickIcon();
	void OnClose();

	int DropType = 0, DropID = 0; ///< what was in it; 0 for nothing
};
