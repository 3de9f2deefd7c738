#pragma once

#include "game/shop/Goods.h"
#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The shop of the Lost Land: packs for money, and what hurries an exploration along.
class LostLandShopPanel : public Dialog<LostLandShopPanel, ShopView> {
public:
	enum Tab { Packs = 1, WeeklyPacks, Regulars };
	/// Opens a page with one of its goods chosen; 0 for the first.
	void Init(int tab, int goods);

	void Created() override;

private:
	std::vector<Goods> Listed() const;
	void ResetUIState();
	void Choose(int goods);

	int ClickTag = Packs, ClickShopID = 0;
};
