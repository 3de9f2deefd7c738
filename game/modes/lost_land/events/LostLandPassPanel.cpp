/*
 * Offers a waiting event that moves the explorer on. Init must come before a click on True, as it
 * sets the index that LostLandEvents::Pass is given; Ret leaves the event as it is. HowFar needs
 * no panel, so LostLandTrellisPanel uses the same wording.
 */
#include "game/modes/lost_land/events/LostLandPassPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/ui/Screen.h"
#include "tables/lostland_event_def.h"

COMPONENT_NAME(LostLandPassPanel)
SCREEN(LostLandPassPanel, .taps = Screen::Guided)

void LostLandPassPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] {
		LoadPanel::ClosePanel(node);
		LostLandEvents::Pass(EventIndex);
		if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->FollowHero();
	});
}

void LostLandPassPanel::Init(int index) {
	EventIndex = index;
	auto *event = LostLandEvents::Waiting(index);
	if (!event) return LoadPanel::ClosePanel(node);
	SetText("Desc", HowFar(*event));
}

/// The first outcome is the longest.
std::string LostLandPassPanel::HowFar(const CSV::lostland_event_def &path) {
	enum : int { GetsYouOn = 1159 };
	CSV::Floats rounds = path.event_paras2();
	// The last outcome comes first in the text: {6, 4, 2} reads as 2 to 6. The list must not be
	// empty.
	return Format(Word(GetsYouOn),
	              AsText(rounds[rounds.size() - 1]) + DescFormat::GetDesc("~#~#–") + AsText(rounds[0]));
}
