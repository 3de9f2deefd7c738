/*
 * One dialog serves three moments of an errand: before the helper leaves, while he is away, and
 * when his harvest is taken. Init stores the case in IntoType, and the texts, the list and both
 * buttons go by it. Confirming sends him off for a departure and otherwise just closes. Both
 * buttons end in OnClose, which refreshes the scene list if that is open.
 */
#include "game/modes/handymen/errands/HandymanDelegateRewaedPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/errands/HandymanDelegatePanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "tables/partner_event_def.h"

COMPONENT_NAME(HandymanDelegateRewaedPanel)
SCREEN(HandymanDelegateRewaedPanel, .taps = Screen::Guided)

void HandymanDelegateRewaedPanel::Created() {
	OnClick("Ret", [this] { OnClose(); });
	OnClick("True", [this] { OnClickTrueBtn(); });
}

void HandymanDelegateRewaedPanel::Init(int entry, std::shared_ptr<Handyman> handyman, int scene) {
	enum : int { Send = 1531, MayBring, Brought, Go, Rewards, Found, Points };
	// Without a helper the dialog closes directly, not through OnClose, so the scene list is not
	// rebuilt and no boss check follows.
	if (!handyman) return LoadPanel::ClosePanel(node);
	IntoType = entry;
	ThisHandyman = std::move(handyman);
	SceneID = scene;
	SetText("Title", Word(IntoType == Harvest ? Brought : IntoType == Prospects ? MayBring : Send));
	SetText("Heading", Word(IntoType == Harvest ? Found : Rewards));
	SetText("Points", IntoType == Harvest ? "" : Word(Points) + AsText(Handymen().Integral));
	SetText("True/Text", Word(IntoType == Departure ? Go : Words::Confirm));
	// For a harvest this call already grants the items and frees the helper; the button afterwards
	// only closes. The call empties his errand, so a second one would show an empty list.
	IntoType == Harvest ? Find<RewardList>("Rewards")->Show(HandyManModule::GetHandyManReaped(*ThisHandyman))
	                    : ShowProspects();
}

/// Behind what he may find stands what he is not good enough for.
void HandymanDelegateRewaedPanel::ShowProspects() {
	enum : int { Locked = 1530 };
	auto prospects = HandyManModule::GetRewardInfo(*ThisHandyman, SceneID);
	Find<RewardList>("Rewards")->Show(prospects.items);
	for (auto *find : prospects.locked) {
		NodeRef item = Util::CloneObj(At("Locked"), At("Rewards/Scroll View/Viewport/Content"));
		item->name = AsText(find->id());
		item->Find<Text>("Name")->text = Word(Locked);
		item->Find<Button>("")->click.Set([find] {
			if (auto hint = Open<ShowHintInfoPanel>())
				hint->Init(Word(Words::Unlock), DescFormat::GetDesc(find->unlock_term_desc()), true,
				           Align::MiddleCenter);
		});
	}
}

void HandymanDelegateRewaedPanel::OnClickTrueBtn() {
	enum : int { Assigned = 1556, Busy = 1693 };
	// Delegate checks again whether he and the scene are free, since that may have changed while
	// the dialog was open. The dialog closes after a refusal too.
	if (IntoType == Departure) Toast(HandyManModule::Delegate(*ThisHandyman, SceneID) ? Assigned : Busy);
	OnClose();
}

void HandymanDelegateRewaedPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	if (HandymanDelegatePanel::Me) HandymanDelegatePanel::Me->InitSceneList();
	if (IntoType == Harvest) HandyManModule::DayBossIsShow();
}
