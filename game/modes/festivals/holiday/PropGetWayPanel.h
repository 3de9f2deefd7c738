#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// Tells where an item can be had, and leads there.
class PropGetWayPanel : public Dialog<PropGetWayPanel, ShopView> {
public:
	void Created() override;
	void Init(int type, int id);

private:
	void OnClickGo(int jumpID);

	int pType = 0, pID = 0;
};
