#pragma once

#include "game/items/PropInfo.h"
#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// What came of a chest. It closes by itself.
class LimitChestRewardPanel : public Dialog<LimitChestRewardPanel, ShopView> {
public:
	void Created() override { ClosesOn("BG"); }
	void Frame() override;
	void Init(const Records<PropInfo> &propInfos, int Multiple);

private:
	double IntoTime = 0;
};
