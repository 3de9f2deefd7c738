#pragma once

#include "game/shop/offers/OfferPanel.h"

/// The packs that the login has brought, each under its cover, in an order of chance.
class LoginRecommendPanel : public OfferPanel {
public:
	/// Whether the player can buy nothing of it any more.
	static bool IsSoldOut();

	void FirstFrame() override;

private:
	void PurchaseSuccess(Pack pack) override;
};
