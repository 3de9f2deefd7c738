// The adverts of a store's own build, which the game asks the host for.
#include "game/host/DeskHost.h"
#include "game/host/adverts/PracticeAdvertPanel.h"

using Quirk = DeskHost::Quirk;

static constexpr const char *Good = "0", *Bad = "1";

// Starting and loading share this handler, so both end in the same message.
static void LoadAd(const DeskHost::Request &call) {
	call.Answer("LoadAdEnd", call.quirk == Quirk::Refuse ? Bad : Good);
}

static void PlayVideoAd(const DeskHost::Request &call) {
	if (call.quirk == Quirk::Refuse) return call.Answer("LoadAdEnd", Bad);
	PracticeAdvertPanel::Play(call.quirk == Quirk::Fail, [call](bool isWatched) {
		// A watched advert is rewarded before it is closed. One that breaks is never watched, so
		// it sends the closing and then the bad result.
		if (isWatched) call.Answer("ShowViewEnd", Good);
		call.Answer("AdClose");
		if (call.quirk == Quirk::Fail) call.Answer("ShowViewEnd", Bad);
	});
}

static const bool served = DeskHost::Serve("InitAd", LoadAd) && DeskHost::Serve("LoadAd", LoadAd) &&
                           DeskHost::Serve("playVideoAd", PlayVideoAd);
