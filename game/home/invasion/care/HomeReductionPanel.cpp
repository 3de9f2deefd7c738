/*
 * Shows how much of the map has been lost and rebuilds it for diamonds. Frame fills the texts
 * whenever the number of diamonds changes. A tap works out loss and price anew, and the rebuild
 * starts from the payment's callback. That step is static and tests for the dialog, which may have
 * closed in the meantime.
 */
#include "game/home/invasion/care/HomeReductionPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/care/DiamondPrice.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/currency/DiamondCount.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"

#include <algorithm>

COMPONENT_NAME(HomeReductionPanel)

namespace {
enum {
	Rebuild = 1944,
	LostIs = 1946,
	BetterRebuild,
	RebuildCosts,
	TooFew = 1972,
	NothingLost = 1977,
	Rebuilt,
	TakenAwayToo = 17744,
	PlacedSince = 17746,
	GuardsElsewhere = 18260
};

/// What a player would not expect of a rebuild: that it also brings back what he took away, takes what he added, and
/// heals guards that he does not see here.
std::string Surprises() {
	using namespace InvasionRecords;
	// Counts as placed since the last invasion: with InvasionTimes at 5, a PlaceTime of 5 is new
	// and 4 is not.
	auto isNew = [](const auto &build) { return build->PlaceTime >= Invasion().InvasionTimes; };
	auto isHurtElsewhere = [](const auto &pet) { return pet->MapID != Invasion().MapID && pet->Hp < pet->MaxHp; };
	return (Invasion().homeRecyclingList.empty() ? "" : "\n" + Word(TakenAwayToo)) +
	       (std::ranges::any_of(Defences(), isNew) ? "\n" + Word(PlacedSince) : "") +
	       (std::ranges::any_of(Invasion().PlacePetList, isHurtElsewhere) ? "\n" + Word(GuardsElsewhere) : "");
}

} // namespace

void HomeReductionPanel::Created() {
	InvasionDialog::Created();
	OnClick("TrueBtn", &HomeReductionPanel::OnClickTrueBtn);
}

void HomeReductionPanel::Frame() {
	// The old number starts at -1, so the first frame fills the texts even for a player without
	// diamonds.
	if (std::exchange(oldDiamondNum, DiamondPrice::Owned()) != DiamondPrice::Owned()) Init();
}

void HomeReductionPanel::Init() {
	constexpr float Alarming = 0.3f;
	float lost = HomeInvasionModule::BuildReductionDifficulty();
	SetText("Diamond/Num", DiamondCount::Text());
	std::string advice = lost > Alarming ? Punctuation::Comma() + Word(BetterRebuild) : "";
	// The loss is a fraction: 0.35 reads 35.00% and, being above 0.3, brings the advice, while 0.2
	// reads 20.00% without it.
	SetText("Hint", Word(LostIs) + Fixed(lost * 100, 2) + "%" + advice + (lost > 0 ? Surprises() : ""));
	SetText("Desc", lost > 0 ? Format(Word(RebuildCosts), DiamondPrice::Shown(HomeInvasionModule::ReductionPrice()))
	                         : Word(NothingLost));
	SetText("TrueBtn/Text", lost > 0 ? Word(Rebuild) : Word(Words::Confirm));
	At("TrueBtn/Image")->Show(lost > 0);
}

void HomeReductionPanel::OnClickTrueBtn() {
	// With nothing lost, the button is a mere confirmation.
	if (HomeInvasionModule::BuildReductionDifficulty() <= 0) return OnClose();
	int price = HomeInvasionModule::ReductionPrice();
	if (DiamondPrice::Owned() < price) return DiamondPrice::Refuse(TooFew);
	// Hands on the price so that the toast names the sum that was paid.
	DiamondPrice::Pay(price, "一键还原", [price] { Reduction(price); });
}

void HomeReductionPanel::Reduction(int price) {
	HomeInvasionModule::Reduction();
	if (HomePanel::Me) HomePanel::Me->Redraw();
	Toast(Format(Word(Rebuilt), price));
	if (Me) Me->OnClose();
}
