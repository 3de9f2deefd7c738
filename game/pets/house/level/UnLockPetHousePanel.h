#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Opens the pet house, once, for three things that belong to it.
class UnLockPetHousePanel : public Dialog<UnLockPetHousePanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }
};
