#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The player's lists of side tasks on their own.
class SideTaskPanel : public Dialog<SideTaskPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
