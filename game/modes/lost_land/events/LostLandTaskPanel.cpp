/*
 * Lets the player hand over what a waiting event asks for in return for its reward. Init shows
 * both sides of the trade and keeps the index, which OnClickTrueBtn passes to
 * LostLandEvents::Deliver.
 */
#include "game/modes/lost_land/events/LostLandTaskPanel.h"

#include "game/items/costs/CostLine.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/lostland_event_def.h"

COMPONENT_NAME(LostLandTaskPanel)
SCREEN(LostLandTaskPanel, .taps = Screen::Guided)

void LostLandTaskPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrueBtn(); });
}

void LostLandTaskPanel::Init(int index) {
	EventIndex = index;
	auto *event = LostLandEvents::Waiting(index);
	if (!event) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(event->name()));
	SetText("Desc", DescFormat::GetDesc(event->event_desc()));
	Find<CostList>("Wanted")->Show(LostLandEvents::Wanted(*event));
	Find<RewardList>("Reward")->Show(DropPreview(event->drop_id()));
}

void LostLandTaskPanel::OnClickTrueBtn() {
	enum : int { Thanks = 1172 };
	// A failed delivery leaves the panel open with the list of what is wanted; only a successful
	// one thanks the player and closes it.
	if (!LostLandEvents::Deliver(EventIndex)) return Toast(Costs::NotEnough);
	Toast(Thanks);
	LoadPanel::ClosePanel(node);
}
