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
	void Refresh();
	void OnClickShopItem(int shopID);
	void OnClickExchange();
	/// So many of these goods; festival coins have a kind of their own.
	static Purchase OrderOf(int shopID, int count);
	/// Of those that are chosen.
	Purchase Order(int count) const;
	int MostAtOnce() const;

	int ClickShopID = 0;
};

} // namespace SpringFestival
