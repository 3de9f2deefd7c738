#pragma once

#include "game/shop/offers/OfferPanel.h"

/// The list of packs that stays for some days. Each is sold once in that period.
class FixedRecommendPanel : public OfferPanel {
public:
	/// Whether the player has bought all that it offers now.
	static bool IsSoldOut();

	void FirstFrame() override;
	void Frame() override;

private:
	void ShowList();
	void PurchaseSuccess(Pack pack) override;

	double endTime = 0;
};
