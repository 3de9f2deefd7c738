#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The wheel of the chest store, and the picker of its prizes. The running light only shows what was won already.
class NewLimitDrawPanel : public Dialog<NewLimitDrawPanel, ShopView> {
public:
	void Created() override;
	void Frame() override;

private:
	void Init();
	void ShowSlot(const NodeRef &place, int slot);
	void OnClickDraw();
	Task WaitDraw(int target);
	void InitPropChooseUI(int slot);

	bool IsDrawing = false, IsLongClick = false;
	int LightIndex = 0;
};
