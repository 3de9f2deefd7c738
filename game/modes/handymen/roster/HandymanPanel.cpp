#include "game/modes/handymen/roster/HandymanPanel.h"

#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/errands/HandymanDelegatePanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"
#include "game/modes/handymen/trials/HandymanTrialPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(HandymanPanel)

void HandymanPanel::Created() {
	HandyManModule::UpdateHandyManSystem();
	HandyManModule::InitHamdyMan();
	OnGuardedTap(*node, "Ret", [this] { LoadPanel::ClosePanel(node); });
	OnGuardedTap(*node, "HandymanBtn", [] {
		if (auto list = Open<HandymanListPanel>()) list->Init(HandymanListPanel::Workers);
	});
	OnGuardedTap(*node, "DelegateBtn", [] { Open<HandymanDelegatePanel>(); });
	OnGuardedTap(*node, "TrialBtn", [] { Open<HandymanTrialPanel>(); });
	OnGuardedTap(*node, "LilianBtn", [] { Open<HandymanBigBossPanel>(); });
	OnGuardedTap(*node, "RepayBtn", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
}

void HandymanPanel::FirstFrame() { HandyManModule::DayBossReturns(); }

void HandymanPanel::Frame() {
	At("DelegateBtn/RedPoint")->Show(HandyManModule::IsNeedRedPoint());
	At("RepayBtn/RedPoint")->Show(Handymen().LookShopDay != TimeFormat::GetNowDay());
}
