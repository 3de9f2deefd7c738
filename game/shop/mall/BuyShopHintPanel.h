#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// Tells why a purchase did not come about.
class BuyShopHintPanel : public Dialog<BuyShopHintPanel, ShopView> {
public:
	void Created() override { ClosesOn("True"); }
	void Init(std::string Desc) { SetText("Desc", std::move(Desc)); }
};
