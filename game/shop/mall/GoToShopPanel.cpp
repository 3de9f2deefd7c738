#include "game/shop/mall/GoToShopPanel.h"

#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(GoToShopPanel)

void GoToShopPanel::Created() {
	OnClick("True", &GoToShopPanel::OnClickTrue);
	for (const char *button : {"False", "Ret"}) OnClick(button, &GoToShopPanel::OnClickFalse);
}

void GoToShopPanel::OnClickTrue() {
	constexpr int TopUpTab = 5;
	LoadPanel::ClosePanel(node);
	if (auto shop = Open<ShopPanel>()) shop->Init(TopUpTab, 0, 0);
}

void GoToShopPanel::OnClickFalse() { LoadPanel::ClosePanel(node); }
