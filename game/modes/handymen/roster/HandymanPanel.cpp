/*
 * Ties the helpers' screens together: its buttons open the lists, errands, trials and shop, and it
 * keeps no state of its own. Creating it first brings the helpers' data up to date, and while it
 * is open a change of date does so again. The red points are worked out anew in each frame.
 */
#include "game/modes/handymen/roster/HandymanPanel.h"

#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/errands/HandymanDelegatePanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"
#include "game/modes/handymen/trials/HandymanTrialPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(HandymanPanel)
SCREEN(HandymanPanel, .taps = Screen::Guided)

void HandymanPanel::Created() {
	HandyManModule::UpdateHandyManSystem();
	// Adds the first helper only if he is missing, so opening the screen again brings no second
	// one.
	HandyManModule::InitHamdyMan();
	UpdateChains::dateChanged->Add(*this, [] { HandyManModule::UpdateHandyManSystem(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("HandymanBtn", [] {
		if (auto list = Open<HandymanListPanel>()) list->Init(HandymanListPanel::Workers);
	});
	OnClick("DelegateBtn", [] { Open<HandymanDelegatePanel>(); });
	OnClick("TrialBtn", [] { Open<HandymanTrialPanel>(); });
	OnClick("LilianBtn", [] { Open<HandymanBigBossPanel>(); });
	OnClick("RepayBtn", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
}

void HandymanPanel::FirstFrame() { HandyManModule::DayBossReturns(); }

void HandymanPanel::Frame() {
	// Asked in each frame because an errand ends by time alone, without any event.
	At("DelegateBtn/RedPoint")->Show(HandyManModule::IsNeedRedPoint());
	// Lit until the stored day of the last look is today's.
	At("RepayBtn/RedPoint")->Show(Handymen().LookShopDay != TimeFormat::GetNowDay());
}
