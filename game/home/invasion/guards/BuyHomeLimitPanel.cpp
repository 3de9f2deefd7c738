/*
 * Sells a further guard place for diamonds. Frame keeps the price and the player's diamonds up to
 * date, and a tap either refuses or starts the payment. The place is added in the static callback,
 * which tests for both the list and this dialog, as either may be closed by then.
 */
#include "game/home/invasion/guards/BuyHomeLimitPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/home/invasion/care/DiamondPrice.h"
#include "game/home/invasion/guards/HomePetListPanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/currency/DiamondCount.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(BuyHomeLimitPanel)

namespace {
enum { PlaceCosts = 1950, Bought = 1955, TooFew };
} // namespace

void BuyHomeLimitPanel::Created() {
	InvasionDialog::Created();
	if (HomeGuards::IsOverfull()) SetText("Hint", InRed(Word(HomeGuards::StillFull)));
	OnClick("TrueBtn", &BuyHomeLimitPanel::OnClickTrueBtn);
}

void BuyHomeLimitPanel::Frame() {
	SetText("Diamond/Num", DiamondCount::Text());
	SetText("Desc", Format(Word(PlaceCosts), DiamondPrice::Shown(HomeGuards::PlacePrice())));
}

void BuyHomeLimitPanel::OnClickTrueBtn() {
	if (DiamondPrice::Owned() < HomeGuards::PlacePrice()) return DiamondPrice::Refuse(TooFew);
	DiamondPrice::Pay(HomeGuards::PlacePrice(), "增加家园防守伙伴上限", BuyHomeLimit);
}

void BuyHomeLimitPanel::BuyHomeLimit() {
	// Raised before the list is refreshed, so that it can show the new limit.
	InvasionRecords::Invasion().BuyHomePetLimitTimes++;
	if (HomePetListPanel::Me) HomePetListPanel::Me->InitLimitNum();
	Toast(Bought);
	if (Me) Me->OnClose();
}
