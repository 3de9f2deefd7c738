#pragma once

#include "game/shop/adverts/AdvertisementType.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows one of the shop's goods when no advert can be had. Who waits until its end has watched an advert.
class ADSuccedaneumPanel : public Dialog<ADSuccedaneumPanel> {
public:
	void Init(AdvertisementType type, std::function<void()> callback);
	void OnClose();

	void Created() override;
	void Frame() override;

private:
	double Progress() const; ///< 1 when its time is over

	double StartTime = 0;
	std::function<void()> FinishCallBack;
};
