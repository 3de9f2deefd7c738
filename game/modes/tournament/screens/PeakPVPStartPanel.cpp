/*
 * Shows the seconds to the first battle as PeakPVP holds them. It does not count itself, and
 * closes when the number stands still for 15 seconds.
 */
#include "game/modes/tournament/screens/PeakPVPStartPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/ui/LoadPanel.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPStartPanel)

void PeakPVPStartPanel::FirstFrame() {
	constexpr int ToTheMatch = 3297; // a text
	SetText("Text", Word(ToTheMatch));
}

void PeakPVPStartPanel::Frame() {
	constexpr int StartsIn = 3298; // a text
	constexpr float LongestSilence = 15;
	int seconds = PeakPVP::Instance->peakPVPBaseInfo.startCountDownSeconds;
	SetText("Time", Format(Word(StartsIn), seconds));
	// The new number is stored and compared with the one before: 9 after 10 sets silence to 0, 9
	// after 9 adds the step.
	silence = std::exchange(shown, seconds) == seconds ? silence + Clock::Step() : 0;
	if (silence >= LongestSilence) Close();
}

void PeakPVPStartPanel::Close() { LoadPanel::ClosePanel(node); }

} // namespace PeakPVP
