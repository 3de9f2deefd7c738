#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks a player who is short of diamonds whether to go to the top-up. It needs nothing but to be opened.
class GoToShopPanel : public Dialog<GoToShopPanel> {
public:
	void Created() override;

private:
	void OnClickTrue();
	void OnClickFalse();
};
