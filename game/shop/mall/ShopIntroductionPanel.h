#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The preview of a role or a look that lies in a package.
class ShopIntroductionPanel : public Dialog<ShopIntroductionPanel, ShopView> {
public:
	void Created() override { ClosesOn("True"); }
	void Init(int type, int id);
};
