#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

namespace SpringFestival {

/// The New Year market.
class SpringFestivalExchangePanel : public Dialog<SpringFestivalExchangePanel, ShopView> {
public:
	void Created() override;

private:
	void InitLeft();
	void InitRight();
	void OnClickShopItem(int shopID);
	void OnClickExchange();
	/// So many of the goods that are chosen; festival coins have a kind of their own.
	Purchase Order(int count) const;
	int MostAtOnce() const;

	int ClickShopID = 0;
};

} // namespace SpringFestival
