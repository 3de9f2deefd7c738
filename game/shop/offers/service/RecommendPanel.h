#pragma once

#include "game/shop/offers/OfferPanel.h"

/// The offer that lasts some hours. Each of its packs is sold once.
class RecommendPanel : public OfferPanel {
public:
	void FirstFrame() override;
	void Frame() override;

private:
	void PurchaseSuccess(Pack pack) override;

	double endTime = 0;
};
