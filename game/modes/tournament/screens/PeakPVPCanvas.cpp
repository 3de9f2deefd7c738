/*
 * Shows a banner with the seconds until the battles begin. Each countdown told sets the text and
 * starts the timer anew; Frame closes the banner when three seconds pass without another.
 */
#include "game/modes/tournament/screens/PeakPVPCanvas.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPCanvas)

SCREEN(PeakPVPCanvas, .isQuiet = true, .stays = true)

void PeakPVPCanvas::SetPreparationCountDown(int seconds) {
	constexpr int LongestCountdown = 119;
	enum : int { StartsIn = 3329, GoThere = 3370 };
	// 119 is still shown; from 120 on the banner is closed instead.
	if (seconds > LongestCountdown) return LoadPanel::ClosePanel("PeakPVPCanvas");
	auto banner = Open<PeakPVPCanvas>();
	if (!banner) return;
	std::string text = Format(Word(StartsIn), seconds);
	// The call to go there is added only while the tournament's own panel is not open.
	if (!*PeakPVPPanel::Instance) text += ColorUtil::GetHDRedString(Punctuation::Bracketed(Word(GoThere)));
	banner->SetText("PreparationCountDown/Text", text);
	banner->closePreparationCountDownTextTimer = 0;
}

void PeakPVPCanvas::Frame() {
	constexpr float Shown = 3;
	if ((closePreparationCountDownTextTimer += Clock::Step()) >= Shown) LoadPanel::ClosePanel(node);
}

} // namespace PeakPVP
