#pragma once

#include "game/items/PropInfo.h"
#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// What came of a chest. A tap anywhere closes it, and so do ten seconds.
class LimitChestRewardPanel : public Dialog<LimitChestRewardPanel, ShopView> {
public:
	void Click(const PointerEvent &) override;
	void Frame() override;
	void Init(const Records<PropInfo> &propInfos, int Multiple);

private:
	double IntoTime = 0;
};
