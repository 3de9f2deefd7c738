#pragma once

#include "game/shop/adverts/playing/ADBase.h"

/// The store's own adverts, which the host plays.
class Android_AD : public ADBase {
public:
	void InitAd() override;
	void LoadAd() override;
	void ShowAd(std::function<void()> watched) override;
};
