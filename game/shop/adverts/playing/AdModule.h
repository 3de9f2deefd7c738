#pragma once

#include "game/host/adverts/AdvertKit.h"
#include "game/shop/adverts/playing/ADBase.h"

/// The rewarded videos of an advert SDK, for builds whose store has none.
class AdModule : public ADBase {
public:
	void InitAd() override;
	void LoadAd() override;
	void ShowAd(std::function<void()> watched) override;
	bool AdIsReady() const override { return IsAdPreloading || rewardAd; }

private:
	void ShowRewardAd();
	/// Watches one video. `pay` runs when it is closed after its reward was due.
	AdvertKit::Watcher Watch(std::function<void()> pay, std::function<void()> failed);

	std::shared_ptr<AdvertKit::Video> rewardAd;
	bool IsInitSDK = false, IsAdPreloading = false;
	int MNextPlayAgainCount = 0;
};
