/*
 * Stands between the game and whatever plays the adverts. InitAD picks a back end, the other calls
 * are passed on to it, and the host's messages come back to it through Hear. Until one is picked,
 * none is ready, loading does nothing and ShowAD runs the action at once.
 */
#include "game/shop/adverts/AdManager.h"

#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/host/Host.h"
#include "game/save/FileSaveData.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/playing/AdModule.h"
#include "game/shop/adverts/playing/Android_AD.h"
#include "game/ui/Toast.h"

Global<Ref<AdManager>> AdManager::Me;

void AdManager::Created() {
	Me = this;
	// The listener holds a Ref, so a message that comes after this component is gone is ignored.
	Host::Messages->Add([self = Ref(this)](std::string_view message, std::string_view state) {
		if (self) self->Hear(message, state);
	});
}

void AdManager::Hear(std::string_view message, std::string_view state) {
	if (!thisADBase) return;
	if (message == "LoadAdEnd") thisADBase->LoadAdEnd(state);
	if (message == "AdClose") thisADBase->AdClose();
	if (message == "ShowViewEnd") thisADBase->AdFinish(state);
}

static std::shared_ptr<ADBase> ChooseBackEnd() {
	const std::string &store = FileSaveData::Me->Platform;
	if (!Host::Me || store == "TAPTAP" || store == "3839" || store == "TARVIK") return std::make_shared<AdModule>();
	return std::make_shared<Android_AD>();
}

void AdManager::InitAD() {
	if (!Me) return;
	// Chosen once and kept; a later call only initialises the same one again.
	if (!Me->thisADBase) Me->thisADBase = ChooseBackEnd();
	Me->thisADBase->InitAd();
}

bool AdManager::AdIsReady() { return Me && Me->thisADBase && Me->thisADBase->AdIsReady(); }

void AdManager::LoadAD() {
	if (Me && Me->thisADBase) Me->thisADBase->LoadAd();
}

void AdManager::ShowAD(std::function<void()> watched) {
	// No advert plays on this platform: the action is dropped, and a hint panel that waits is
	// closed.
	if (MainApp::Me && MainApp::Me->platformType == LoginPlatformType::HONOR) {
		LoadPanel::ClosePanel("LoadingPanel");
		Toast(Words::NotOpenYet);
		return AdvertisementHintPanel::AdClose();
	}
	if (Me && Me->thisADBase) return Me->thisADBase->ShowAd(std::move(watched));
	if (watched) watched();
}
