#pragma once

#include "game/shop/adverts/rewards/AdvertOffer.h"

/// Offers to tell how an achievement is reached, for an advert.
class TaskAdPanel : public AdvertOffer<TaskAdPanel> {
public:
	void Init(int TaskID) { ClickTaskID = TaskID; }
	void OnClickViewAd();

private:
	int ClickTaskID = 1;
};
