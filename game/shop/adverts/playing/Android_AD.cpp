/*
 * Passes the requests to load and play an advert to the host by name and notes in AdViewInfo what
 * is under way. The answers are handled in ADBase.
 */
#include "game/shop/adverts/playing/Android_AD.h"

#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/host/Host.h"
#include "game/save/FileSaveData.h"

static void Load(std::string_view method, AdViewInfo &view) {
	Util::Communication(method);
	// Without a host no answer would come to clear IsLoadingAD, so it is not set.
	if (!Host::Me) return;
	view.IsLoadingAD = true;
	view.LastLoadAdTime = float(Clock::Game());
}

void Android_AD::InitAd() {
	const std::string &store = FileSaveData::Me->Platform;
	if (store == "OPPO" || store == "MI") Load("InitAd", View());
}

void Android_AD::LoadAd() { Load("LoadAd", View()); }

void Android_AD::ShowAd(std::function<void()> watched) {
	ShowEndCallback = std::move(watched);
	// LoadAdEnd and AdClose act for a waiting player only while this is set.
	if (Host::Me) View().IsViewAd = true;
	Util::Communication("playVideoAd");
}
