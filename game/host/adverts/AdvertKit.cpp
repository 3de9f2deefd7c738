/*
 * Stands in for an advert SDK by turning each step into a request to the desk host and giving the
 * callbacks to that request's reply. A loaded video holds no state; playing it opens the practice
 * panel, whose outcome is then passed to the watcher.
 */
#include "game/host/adverts/AdvertKit.h"

#include "game/host/DeskHost.h"
#include "game/host/adverts/PracticeAdvertPanel.h"

using Quirk = DeskHost::Quirk;

void AdvertKit::Start(const Json &, std::function<void(bool)> started) {
	DeskHost::Begin("InitAd").Reply([started] { started(true); });
}

void AdvertKit::Load(const Json &, Loader loader) {
	DeskHost::Request call = DeskHost::Begin("LoadAd");
	call.Reply([loader, isRefused = call.quirk == Quirk::Refuse] {
		if (isRefused) return loader.failed();
		loader.loaded(std::make_shared<Video>());
		loader.cached();
	});
}

static void Tell(const AdvertKit::Watcher &watcher, bool isWatched) {
	watcher.rewarded(isWatched);
	watcher.closed();
}

/// An SDK's way of answering twice is its second video.
void AdvertKit::Video::Play(Watcher watcher, Watcher again, std::function<bool(int)> mayPlayAgain) const {
	DeskHost::Request call = DeskHost::Begin("playVideoAd");
	bool playsAgain = call.quirk == Quirk::Twice, breaks = call.quirk == Quirk::Fail;
	// The quirk is spent here, so that the reply runs once and the second round goes to `again`
	// instead.
	if (playsAgain) call.quirk = Quirk::None;
	auto failed = [watcher] { watcher.failed(), watcher.closed(); };
	if (call.quirk == Quirk::Refuse) return call.Reply(failed);
	// The panel reports first, and the watcher hears of it through the reply after that.
	PracticeAdvertPanel::Play(breaks, [=](bool isWatched) {
		if (breaks) return call.Reply(failed);
		call.Reply([=] {
			Tell(watcher, isWatched);
			if (playsAgain && isWatched && mayPlayAgain(1)) Tell(again, true);
		});
	});
}
