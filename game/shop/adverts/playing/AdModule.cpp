/*
 * Plays rewarded videos through AdvertKit, holding at most one in rewardAd. ShowRewardAd plays the
 * video at hand, or marks the player as waiting and loads one; the load's cached answer then comes
 * back to ShowRewardAd. When a video closes, Watch drops it and pays if the reward was due. The
 * waiting mark is shared with the request panel's data through IsAwaited.
 */
#include "game/shop/adverts/playing/AdModule.h"

#include "game/app/BuildSettings.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"

// The SDK's answers hold this object: it lives as long as the game, and they end with the game.

static constexpr int DidNotLoad = 6111; // a text

/// The player waits for the video that is being loaded.
static bool &IsAwaited() { return AdvertisementModule::Info().IsCanPlayAds; }

static Json Settings() {
	Json privacy = *Json::Parse(R"({"phoneState": false, "recordAudio": true, "location": false,
		"latitude": 39.4, "longitude": 115.7, "limitPersonalAds": false})");
	Json segment = *Json::Parse(R"({"age": 18, "gender": "male", "customKey": "customValue"})");
	return Json::Object()
	    .Set("appId", BuildSettings::Get("AdvertAppID"))
	    .Set("appName", "Keldmoor")
	    .Set("mediation", false)
	    .Set("debug", true)
	    .Set("segment", segment)
	    .Set("privacy", privacy);
}

static Json Request() {
	return Json::Parse(R"({"userId": "user123", "mediaExtra": "media_extra", "orientation": 0, "rewardName": "银币",
		"rewardAmount": 777, "scenarioId": "reward-m-scenarioId", "bidNotify": true, "surfaceView": false})")
	    ->Set("placement", BuildSettings::Get("AdvertPlacementID"));
}

void AdModule::InitAd() {
	AdvertKit::Start(Settings(), [this](bool isStarted) {
		IsInitSDK = isStarted;
		LoadAd();
	});
}

void AdModule::LoadAd() {
	rewardAd.reset();
	// A load that nobody waits for fails silently; the mark is cleared in the same step, so the
	// text appears once for each wait.
	auto failed = [this] {
		IsAdPreloading = false;
		if (std::exchange(IsAwaited(), false)) AdvertisementHintPanel::UpdateRequestUI(DidNotLoad);
	};
	auto cached = [this] {
		if (std::exchange(IsAwaited(), false)) ShowRewardAd();
		IsAdPreloading = false;
	};
	// The second answer stores the video and the third may play it, so the video has to be stored
	// by the time the third comes.
	AdvertKit::Load(Request(), {failed, [this](auto video) { rewardAd = video; }, cached});
}

void AdModule::ShowAd(std::function<void()> watched) {
	ShowEndCallback = std::move(watched);
	ShowRewardAd();
}

AdvertKit::Watcher AdModule::Watch(std::function<void()> pay, std::function<void()> failed) {
	// The reward and the close arrive in separate callbacks, so they share this flag. Each call of
	// Watch makes its own: the first showing and a replay cannot pay for each other.
	auto isRewarded = std::make_shared<bool>(false);
	auto closed = [this, isRewarded, pay] {
		rewardAd.reset();
		// Payment comes before the panel is told of the close, so the reward is handed out while
		// the panel's request still stands.
		if (*isRewarded) pay();
		AdvertisementHintPanel::AdClose();
	};
	// Once an answer was valid, a later invalid one does not take the reward back.
	return {[isRewarded](bool isValid) { *isRewarded |= isValid; }, closed, failed};
}

void AdModule::ShowRewardAd() {
	if (!rewardAd) {
		// IsAdPreloading is raised only here, so a load started by InitAd does not count as ready
		// until its video is there.
		IsAwaited() = IsAdPreloading = true;
		return LoadAd();
	}
	// A replay pays without AdFinish. AdFinish has taken the callback if it paid for the first
	// showing, so usually only the reward and the save are left.
	auto payAgain = [this] {
		if (ShowEndCallback) ShowEndCallback();
		AdvertisementModule::HandOutReward();
		PurchaseDropModule::SaveNow();
	};
	auto mayPlayAgain = [this](int count) {
		MNextPlayAgainCount = count;
		return true;
	};
	rewardAd->Play(Watch([this] { AdFinish(Success); }, [this] { LoadAdEnd(""); }),
	               Watch(payAgain, [] { AdvertisementHintPanel::UpdateRequestUI(DidNotLoad); }), mayPlayAgain);
}
