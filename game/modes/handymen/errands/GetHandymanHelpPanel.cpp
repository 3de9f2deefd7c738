#include "game/modes/handymen/errands/GetHandymanHelpPanel.h"

#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(GetHandymanHelpPanel)

void GetHandymanHelpPanel::Created() {
	OnGuardedTap(*node, "Ret", [this] { LoadPanel::ClosePanel(node); });
	OnGuardedTap(*node, "Shop", [this] {
		if (auto shop = Open<ShopPanel>()) shop->Init(1, 1, 0);
		LoadPanel::ClosePanel(node);
	});
	OnGuardedTap(*node, "HandymanShop", [this] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
		LoadPanel::ClosePanel(node);
	});
}
