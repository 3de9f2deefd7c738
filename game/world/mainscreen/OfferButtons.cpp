/*
 * Opens the shop and recharge screens and decides when the buttons for the shop and the day's
 * tasks appear. ShowShopBtn is content with any recharge, UpdateShop wants at least 6, and from
 * day 15 both agree. Both end in ShowIf.
 */
#include "game/world/mainscreen/OfferButtons.h"

#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/TimeSchedule.h"

static bool IsOldWorld() { return TimeSchedule::GetDay() > 14; }

void OfferButtons::Created() {
	for (const char *button : {"UpLeft/Shop", "UpLeft/LimitShop"})
		Bind(button, Plain, [] { LoadPanel::AddPanel("ShopPanel"); });
	Bind("UpLeft/AccumulatedRecharge", Plain, [] { LoadPanel::AddPanel("AccumulatedRechargePanel"); });
}

void OfferButtons::ShowShopBtn() {
	const GameSystem &system = FileSaveData::Me->GSystem;
	ShowIf(IsOldWorld() || system.RechargeAmount > 0 || system.accumulatedRecharge >= 1);
}

void OfferButtons::UpdateShop() {
	constexpr int Enough = 6;
	const GameSystem &system = FileSaveData::Me->GSystem;
	ShowIf(IsOldWorld() || system.RechargeAmount >= Enough || system.accumulatedRecharge >= Enough);
}

void OfferButtons::ShowIf(bool isTime) {
	// The flag is only ever raised, so a later call whose condition fails cannot hide the buttons
	// again.
	IsShowShopBtn |= isTime;
	for (const char *button : {"Shop", "DayTask"}) At("UpLeft")->At(button)->Show(IsShowShopBtn);
}
