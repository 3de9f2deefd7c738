#pragma once

#include "game/shop/adverts/rewards/AdvertOffer.h"

/// Medicine for an advert, a few times a day: 1 for health, 2 for vigour, 3 for food.
class DrugAdPanel : public AdvertOffer<DrugAdPanel> {
public:
	void Init(int AttribID);
	void OnClickViewAd();

	void Created() override;

private:
	int ClickAttribID = 1, ViewTimes = 0;
};
