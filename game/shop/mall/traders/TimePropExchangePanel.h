#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// Sells a festival's item for diamonds.
class TimePropExchangePanel : public Dialog<TimePropExchangePanel, ShopView> {
public:
	void Created() override;
	/// `action` runs after the purchase, if the dialog is still open then.
	void Init(int type, int id, int MinNum, std::function<void()> action = {});

private:
	Purchase Order() const;
	/// -1 without end.
	int Left() const;
	void OnClickTrueBtn();

	ItemKind item;
	int price = 0, limit = 0;
	std::function<void()> NextActive;
};
