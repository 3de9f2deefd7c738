#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/ui/dialogs/Dialog.h"

/// Turns gold or copper hooks into silver ones.
class FishhookSwitchPanel : public Dialog<FishhookSwitchPanel, ShopView> {
public:
	void Created() override;

private:
	void Refresh();

	SalvageTrades::Hooks hooks;
};
