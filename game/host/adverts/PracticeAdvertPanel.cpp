/*
 * Shows a notice with a countdown and reports once whether it ran its full time. `Play` hands over
 * the callback, `Frame` measures real time and closes the panel, and `Hidden` gives the answer,
 * whichever way the panel was closed.
 */
#include "game/host/adverts/PracticeAdvertPanel.h"

#include "engine/draw/Pictures.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/ui/Screen.h"

#include <cmath>

COMPONENT_NAME(PracticeAdvertPanel)
SCREEN(PracticeAdvertPanel, .world = Screen::Still) // on a phone the game is in the background now

static constexpr double Duration = 5;
enum { SecondsLeft = 6100, FirstNotice = 6101, Notices = 5 };

/// The notices come in turn: an advert draws none of the game's random numbers.
static Global<int> shown;

void PracticeAdvertPanel::Play(bool breaks, std::function<void(bool)> ended) {
	if (Me) return;
	auto card = Open<PracticeAdvertPanel>();
	if (!card) return ended(false);
	card->breaks = breaks;
	card->ended = std::move(ended);
}

void PracticeAdvertPanel::Created() {
	start = Clock::Real();
	// The eighth notice has `shown` at 7, so 7 % 5 = 2 gives text 6103 and picture Notice_3.
	int notice = (*shown)++ % Notices;
	SetText("Notice", Word(FirstNotice + notice));
	Find<Image>("Picture")->sprite = Pictures::Get("Adverts/Notice_" + AsText(notice + 1));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void PracticeAdvertPanel::Frame() {
	double passed = Clock::Real() - start;
	SetText("Bar/Time", Format(Word(SecondsLeft), int(std::ceil(Duration - passed))));
	Find<Image>("Bar/Image")->fill.amount = float(passed / Duration);
	// Closing by the button keeps the last frame's value, so leaving early counts as not watched.
	isWatched = !breaks && passed >= Duration;
	if (passed >= (breaks ? Duration / 2 : Duration)) LoadPanel::ClosePanel(node);
}

void PracticeAdvertPanel::Hidden() {
	Dialog::Hidden();
	// Emptying `ended` before the call keeps a second hiding from answering again.
	if (auto tell = std::exchange(ended, {})) tell(isWatched);
}
