/*
 * Shows a waiting event's reward with its conditions, and hands it out on a click. Init keeps the
 * index, lists the drops and marks which conditions hold; OnClickGetReward passes the index to
 * LostLandEvents::TakeReward and closes the panel.
 */
#include "game/modes/lost_land/events/LostLandRewaedEventPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/lostland_event_def.h"

COMPONENT_NAME(LostLandRewaedEventPanel)
SCREEN(LostLandRewaedEventPanel, .taps = Screen::Guided)

void LostLandRewaedEventPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickGetReward(); });
}

void LostLandRewaedEventPanel::Init(int index) {
	EventIndex = index;
	auto *event = LostLandEvents::Waiting(index);
	if (!event) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(event->name()));
	Find<RewardList>("Reward")->Show(DropPreview(event->drop_id()));

	std::string terms;
	bool isMet = true;
	// A first id of 0 stands for an event without conditions: the loop is skipped, the event's
	// description takes the place of the list, and isMet stays true. The ids, parameters and
	// descriptions share one index.
	for (int i = 0; event->term_ids()[0] != 0 && i < event->term_ids().size(); i++) {
		bool holds = RewardEventCondition::GetConditionState(event->term_ids()[i], Truncate(event->event_paras1()[i]),
		                                                     Truncate(event->event_paras2()[i]),
		                                                     Truncate(event->event_paras3()[i]));
		std::string line = DescFormat::GetDesc(event->term_descs()[i]) + Word(holds ? Words::IsMet : Words::IsNotMet);
		terms += (holds ? line : InRed(line)) + "\n";
		// One failing condition settles it, but the loop goes on so that the player sees them all.
		isMet &= holds;
	}
	SetText("EventCondition", terms.empty() ? DescFormat::GetDesc(event->event_desc()) : terms);
	SetText("True/Text", Word(isMet ? Words::Claim : Words::Confirm));
}

void LostLandRewaedEventPanel::OnClickGetReward() {
	// The answer of TakeReward counts here, not what Init found; without a reward the panel closes
	// silently.
	if (LostLandEvents::TakeReward(EventIndex)) Toast(Words::AllPacked);
	LoadPanel::ClosePanel(node);
}
