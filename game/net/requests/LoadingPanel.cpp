#include "game/net/requests/LoadingPanel.h"

#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/net/requests/HttpRequest.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(LoadingPanel)
SCREEN(LoadingPanel, .isHeld = NetServices::HttpRequest::HoldsScreen)

namespace {

enum { TimedOut = 4901 };
constexpr double DotPause = 0.5, LongestWait = 15;
constexpr double UnseenTime = 0.25; ///< most answers come before this, and the screen shall not flicker for them
constexpr size_t MostDots = 5;

} // namespace

void LoadingPanel::Created() {
	Desc = Find<Text>("Text");
	Desc->text = Word(Words::OneMoment);
	WaitST = Clock::Real();
	Desc->node->Parent()->Show(false);
	node->Get<Button>()->click.Add([this] { OnClose(); });
}

void LoadingPanel::Frame() {
	double now = Clock::Real();
	Desc->node->Parent()->Show(now - WaitST > UnseenTime);
	IsFail = now - WaitST > LongestWait && !NetServices::HttpRequest::HoldsScreen();
	At("Hint")->Show(IsFail);
	if (IsFail) {
		Desc->text = Word(TimedOut);
		if (AdFunctionPanel::Me) AdFunctionPanel::Me->OnClose();
	} else if (now - PointST > DotPause) {
		Desc->text = Word(Words::OneMoment) + PointDesc;
		PointDesc = PointDesc.size() == MostDots ? "" : PointDesc + ".";
		PointST = now;
	}
}

void LoadingPanel::OnClose() {
	if (!IsFail) return;
	for (const char *panel : {"LoadingPanel", "BossOfWorldFightPanel", "RecoveryTimesPanel"})
		LoadPanel::ClosePanel(panel);
	NetServices::HttpRequest::StopWaiting();
}
