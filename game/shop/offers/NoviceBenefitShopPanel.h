#pragma once

#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/dialogs/Dialog.h"

/// Lists and sells the newcomers' packs that the player has met.
class NoviceBenefitShopPanel : public Dialog<NoviceBenefitShopPanel> {
public:
	void FirstFrame() override;

private:
	void InitProps();
	void AddRow(NoviceBenefit::Pack pack);
	void PurchaseSuccess(int type, int id);

	NoviceBenefit::Pack BuyShopinfo; ///< whose purchase was begun here
};
