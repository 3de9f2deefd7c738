/*
 * Shows a waiting text with the seconds waited so far behind it, and closes itself once PeakPVP
 * says that the battles are over.
 */
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPAwaitPanel)

SCREEN(PeakPVPAwaitPanel, .over = "PeakPVPPanel")

void PeakPVPAwaitPanel::Created() {
	constexpr int NextRound = 3313; // a text
	Singleton_Simple::Created();
	desc = Word(NextRound);
}

void PeakPVPAwaitPanel::Frame() {
	timer += Clock::Step();
	SetText("Hint/Text", desc + ColorUtil::GetHDRedString(Format(" ({0})", int(timer))));
	// The text changes with each frame, but the battles are looked at only about once a second.
	if ((updateTimer += Clock::Step()) < 1) return;
	updateTimer = 0;
	if (!PeakPVP::Instance->IsInBattles()) LoadPanel::ClosePanel(node);
}

} // namespace PeakPVP
