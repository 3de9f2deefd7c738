#pragma once

#include "game/shop/adverts/rewards/AdvertOffer.h"

/// The owl's three gifts: one of them for an advert. Chased off, it soon comes back with three others.
class OwlPanel : public AdvertOffer<OwlPanel> {
public:
	void Created() override;
	void OnClickViewAd();

private:
	void ShowGift(int place);
	void Choose(int place);

	int ClickIndex = 1;
};
