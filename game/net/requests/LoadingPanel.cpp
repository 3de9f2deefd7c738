/*
 * Covers the screen until an answer closes it or the wait grows too long. Created notes the
 * starting time, from which Frame finds when the text appears, when it says that the wait has
 * failed, and when a tap may close it. While IsHeld, a wish to close is only noted, and Frame
 * carries it out once nothing holds the panel.
 */
#include "game/net/requests/LoadingPanel.h"

#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/net/requests/HttpRequest.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

/// What it was opened for has its answer, and only something else that counts has held it since.
static Global<bool> closesLater;

static Global<std::weak_ptr<void>> holders;

static bool IsHeld() { return NetServices::HttpRequest::HoldsScreen() || !holders->expired(); }

static bool StaysOpen() {
	if (!IsHeld()) return false;
	return *closesLater = true;
}

COMPONENT_NAME(LoadingPanel)
SCREEN(LoadingPanel, .world = LoadingPanel::World, .isHeld = StaysOpen)

static Global<Ref<LoadingPanel>> loadingPanel;

namespace {

enum { TimedOut = 4901, SlowButSafe = 11422 };
constexpr double DotPause = 0.5, LongestWait = 15;
constexpr double UnseenTime = 0.25; ///< most answers come before this, and the screen shall not flicker for them
constexpr size_t MostDots = 5;

} // namespace

bool LoadingPanel::IsSeen() const { return Clock::Real() - WaitST > UnseenTime; }

float LoadingPanel::World() { return *loadingPanel && (*loadingPanel)->IsSeen() ? 0 : 1; }

// Whoever asks while a hold lives gets the same pointer, so the hold ends when the last copy is
// gone.
std::shared_ptr<void> LoadingPanel::Hold() {
	auto hold = holders->lock();
	if (!hold) holders = hold = std::make_shared<bool>();
	return hold;
}

void LoadingPanel::Created() {
	loadingPanel = this;
	// The flag outlives the panel: a true left from the last one could close this one in its first
	// frame.
	closesLater = false;
	Desc = Find<Text>("Text");
	Desc->text = Word(Words::OneMoment);
	WaitST = Clock::Real();
	Desc->node->Parent()->Show(false);
	node->Get<Button>()->click.Add([this] { OnClose(); });
}

void LoadingPanel::Frame() {
	if (*closesLater && !IsHeld()) return LoadPanel::ClosePanel(node);
	double now = Clock::Real();
	Desc->node->Parent()->Show(IsSeen());
	bool isLong = now - WaitST > LongestWait;
	// Found anew in each frame, so a hold that begins after the 15 seconds takes the failure back,
	// and OnClose ignores taps again.
	IsFail = isLong && !IsHeld();
	At("Hint")->Show(IsFail);
	if (IsFail) {
		Desc->text = Word(TimedOut);
	} else if (now - PointST > DotPause) {
		Desc->text = Word(isLong ? int(SlowButSafe) : int(Words::OneMoment)) + PointDesc;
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
