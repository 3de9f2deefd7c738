#pragma once

#include "engine/scene/Hold.h"
#include "game/items/PropInfo.h"
#include "game/shop/adverts/rewards/AdvertOffer.h"

/// Offers items for an advert, such as the consolation after a failed catch.
class AdDropPanel : public AdvertOffer<AdDropPanel> {
public:
	/// The action runs when the panel closes, with the items or without.
	void Init(Records<PropInfo> propInfos, std::string Title, std::string Desc, std::function<void()> action);
	void OnClickViewAd();
	void OnClose();

private:
	Records<PropInfo> PropInfos;
	std::function<void()> CallBack;
	Clock::Hold pause; ///< while an advert plays
};
