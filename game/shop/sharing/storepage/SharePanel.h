#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks the player to visit the game's page in its store.
class SharePanel : public Dialog<SharePanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void OnClickTrue();
	Task ShowResultSoon();

	bool IsClickTrue = false;
};
