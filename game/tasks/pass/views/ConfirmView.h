#pragma once

#include "engine/ui/Panel.h"
#include "game/shop/delivery/Purchase.h"

/// Asks before a tier of the pass or a month card is bought for money. What is paid for arrives by the delivery.
class ConfirmView : public Panel {
public:
	/// On a panel whose layout holds <passviews>.
	static void Ask(const NodeRef &panel, int ShopType, int ShopID);

	void Created() override;

private:
	void InitConfirmedUI(const Purchase &wanted);
	void OnClickConfirmedTrueBtn();

	Purchase purchase;
};
