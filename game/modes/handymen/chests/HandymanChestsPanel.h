#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class box_def;
}

/// Chests that are opened for their fragments, with a tab for each kind.
class HandymanChestsPanel : public Dialog<HandymanChestsPanel, ShopView> {
public:
	void Created() override;
	/// Shows that one first.
	void Init(const CSV::box_def &chest);

private:
	void ShowTabs();
	void InitExchangeSystem();
	void InitLeft();
	void InitShopRight();
	void ShowContents(const CSV::box_def &chest);
	void OnClickPropItem(int id);
	void OnClickOpen(bool isMany);
	void OpenChests(bool isMany);

	int ClickTag = 0, ClickPropID = 0;
};
