#include "game/modes/handymen/errands/GetHandymanHelpPanel.h"

#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(GetHandymanHelpPanel)
SCREEN(GetHandymanHelpPanel, .taps = Screen::Guided)

void GetHandymanHelpPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Shop", [this] {
		if (auto shop = Open<ShopPanel>()) shop->Init(1, 1, 0);
		LoadPanel::ClosePanel(node);
	});
	OnClick("HandymanShop", [this] {
		constexpr int Hiring = 2;
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店, Hiring);
		LoadPanel::ClosePanel(node);
	});
}
