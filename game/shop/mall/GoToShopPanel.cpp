/*
 * Lets the player choose between two ways out: agreeing closes the dialog and then opens the
 * top-up, while either refusing button merely closes it.
 */
#include "game/shop/mall/GoToShopPanel.h"

#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(GoToShopPanel)

void GoToShopPanel::Created() {
	OnClick("True", &GoToShopPanel::OnClickTrue);
	for (const char *button : {"False", "Ret"}) OnClick(button, &GoToShopPanel::OnClickFalse);
}

void GoToShopPanel::OnClickTrue() {
	LoadPanel::ClosePanel(node);
	ShopPanel::OpenTopUp();
}

void GoToShopPanel::OnClickFalse() { LoadPanel::ClosePanel(node); }
