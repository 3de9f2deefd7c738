/*
 * Carries an advert from its load to its reward, with the state kept in the saved AdViewInfo.
 * LoadAdEnd, AdClose and AdFinish take the player's answers; IsViewAd tells whether somebody is
 * waiting for the advert or was only having it loaded ahead. A load that fails while somebody
 * waits leads to the substitute panel, which can pay as well. ShowEndCallback is emptied when it
 * is used, so one advert pays it once.
 */
#include "game/shop/adverts/playing/ADBase.h"

#include "engine/scene/Clock.h"
#include "game/save/FileSaveData.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/playing/ADSuccedaneumPanel.h"
#include "game/shop/delivery/PurchaseDropModule.h"

AdViewInfo &ADBase::View() { return FileSaveData::Me->GSystem.ThisAdViewInfo; }

bool ADBase::AdIsReady() const { return View().IshavelocalAd || View().IsLoadingAD; }

void ADBase::Forget() {
	View().IsViewAd = View().IshavelocalAd = false;
	View().LastLoadAdTime = 0;
}

void ADBase::LoadAdEnd(std::string_view State) {
	View().IsLoadingAD = false;
	View().LastLoadAdTime = float(Clock::Game());
	View().IshavelocalAd = State == Success;
	// Nobody waits for a load made ahead of time, so only the flags above change.
	if (!View().IsViewAd) return;
	if (State == Success) return ShowAd(ShowEndCallback);
	View().IsViewAd = false;
	ShowADSuccedaneum();
}

void ADBase::ShowADSuccedaneum() {
	auto waited = [watched = std::exchange(ShowEndCallback, {})] {
		// The reward goes with the request panel; without it, only the callback and the tasks
		// follow.
		if (AdvertisementHintPanel::Me)
			AdvertisementModule::HandOutReward();
		else
			AdvertisementModule::TellTasks();
		if (watched) watched();
		PurchaseDropModule::SaveNow();
	};
	if (auto offer = Open<ADSuccedaneumPanel>()) offer->Init(AdvertisementModule::Info().Type, waited);
	AdvertisementModule::Report("替代广告开始");
}

void ADBase::AdClose() {
	// AdFinish has cleared IsViewAd, so a close that comes after it stops here and does not cancel
	// a paid advert.
	if (!View().IsViewAd) return;
	Forget();
	ShowEndCallback = {};
	AdvertisementHintPanel::AdClose();
}

void ADBase::AdFinish(std::string_view State) {
	Forget();
	if (State != Success) return;
	auto watched = std::exchange(ShowEndCallback, {});
	// The callback is gone when AdClose came before this answer, for instance.
	if (!watched) AdvertisementHintPanel::WatchedLate();
	AdvertisementModule::HandOutReward();
	if (watched) watched(), AdvertisementModule::TellTasks();
	PurchaseDropModule::SaveNow(); // nobody watches it again after a kill
}
