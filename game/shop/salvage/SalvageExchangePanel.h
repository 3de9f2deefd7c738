#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class lucky_draw_shop;
}

/// Where the points of the salvage's pools are spent.
class SalvageExchangePanel : public Dialog<SalvageExchangePanel, ShopView> {
public:
	void Created() override;
	void Hidden() override;
	/// 0 stands for the first pool.
	void Init(int ShopID);

private:
	void Refresh();
	void AddGoodsCell(const CSV::lucky_draw_shop &goods);
	static void OnClickExBtn(const CSV::lucky_draw_shop &goods);

	int ClickShopTagID = 0, ClickProductType = 1;
};
