#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The weekly shop. It lies over the mall as one of its pages.
class LimitShopV3Panel : public Dialog<LimitShopV3Panel, ShopView> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void InitContent();

private:
	void AddPage(int index);
	void OnClickBuy(int index);
	void OnClickPack(int index);
	static void OnClickGoods(int type, int id);
};
