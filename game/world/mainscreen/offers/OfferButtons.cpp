/*
 * Decides which offers have a button on the main screen and binds those buttons to their panels.
 * ShowShopBtn sets the state at the start with a low threshold of payment, and UpdateShop asks
 * again later with a higher one; both go through ShowIf. IsShowShopBtn remembers that the time has
 * come once. The first purchase has a start time in the save, from which its countdown is worked
 * out.
 */
#include "game/world/mainscreen/offers/OfferButtons.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/shop/offers/FirstChargePanel.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/TimeSchedule.h"

bool OfferButtons::IsTime(int paid) {
	// Day 15 is the first that is enough by itself; before it, either of the two sums will do.
	return TimeSchedule::GetDay() > 14 || System().RechargeAmount >= paid || System().accumulatedRecharge >= paid;
}

void OfferButtons::Created() {
	GameInfoData::Me->noviceBenefit->AddAcquiesceShop();
	static constexpr std::pair<const char *, int> Shops[] = {{"UpLeft/Shop", 1}, {"UpLeft/LimitShop", 3}};
	for (auto [button, page] : Shops)
		Bind(button, Plain, [page] {
			if (auto panel = Open<ShopPanel>()) panel->Init(1, page, 0);
		});
	static constexpr std::pair<const char *, const char *> Screens[] = {
	    {"UpLeft/AccumulatedRecharge", "AccumulatedRechargePanel"},
	    {"UpLeft/RightArray/FirstCharge", "FirstChargePanel"},
	    {"UpLeft/RightArray/NoviceBenefit", "NoviceBenefitShopPanel"},
	};
	// The lambda keeps just a pointer to the name, a literal that lives as long as the program.
	for (auto [button, panel] : Screens) Bind(button, Plain, [panel] { LoadPanel::AddPanel(panel); });
}

void OfferButtons::ShowShopBtn() {
	// Goes first, as the next line reads the flag that it sets.
	ShowIf(IsTime(1));
	At("UpRight/IslandAssassin")->Show(IsShowShopBtn && IslandAssassin::IslandAssassin::Instance->ActivityIsEnable);
	UpdateNoviceBenefit();
}

void OfferButtons::UpdateShop() { ShowIf(IsTime(6)); }

void OfferButtons::ShowIf(bool isTime) {
	// Only turns from false to true, so a later call with a higher threshold can't take the shop
	// away again.
	IsShowShopBtn |= isTime;
	for (const char *button : {"Shop", "DayTask"}) At("UpLeft")->At(button)->Show(IsShowShopBtn);
	At("UpLeft/LimitShop")->Show(IsShowShopBtn && NewLimitStoreData::ChestIsShow() && ShopModule::HasStore());
	At("UpLeft/AccumulatedRecharge")->Show(isTime && AccumulatedRechargePanel::IsShow());
}

/// It stays when everything was bought.
void OfferButtons::UpdateNoviceBenefit() {
	const NoviceBenefit &packs = *GameInfoData::Me->noviceBenefit;
	NodeRef button = At("UpLeft/RightArray/NoviceBenefit");
	// Asked only while the button is hidden, so a pack list that has run out doesn't hide it here.
	if (!button->Shown()) button->Show(packs.IsShow());
	button->At("RedPoint")->Show(packs.IsShowRedPoint);
}

// The first purchase

void OfferButtons::InitFirstCharge() {
	double &start = PlayerData::Me->firstChargeData->firstChargeStartTime;
	// A negative start means that the three days haven't begun. It is written once, into the save,
	// so opening the screen again doesn't restart them.
	if (FirstChargePanel::IsShow() && start < 0) start = TimeFormat::GetNowSecondsTime();
	UpdateFirstCharge();
}

void OfferButtons::UpdateFirstCharge() { At("UpLeft/RightArray/FirstCharge")->Show(FirstChargePanel::IsShow()); }

void OfferButtons::UpdateFirstChargeTime() {
	constexpr double ThreeDays = 3 * 86400;
	NodeRef button = At("UpLeft/RightArray/FirstCharge");
	if (!button->Shown()) return;
	// After 90061 seconds 169139 are left, which reads 46:58:59; hours aren't split into days.
	auto left = int(ThreeDays - TimeFormat::Since(PlayerData::Me->firstChargeData->firstChargeStartTime));
	// The end of the time doesn't hide the button by itself: FirstChargePanel is asked again and
	// decides.
	if (left < 1) return UpdateFirstCharge();
	button->Find<Text>("Text")->text = Format("{0}:{1}:{2}", left / 3600, left % 3600 / 60, left % 60);
}
