/*
 * Shows the offer of one more try and sends the purchase to the service. The derived screen's Next
 * is asked anew by every step and nothing of the offer is kept, so display and click follow its
 * present state. The click only sends the request; the screen closes when tryBought tells of this
 * list, or when the date changes.
 */
#include "game/modes/ranks/TryPurchase.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/Items.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"

namespace {

enum : int { WhatFor = 1311, TriesLeft = 1312, HasTries = 1313 };

// Takes the materials by value, so the diamonds are added to a copy made for display; the click
// checks the two apart.
Costs PriceOf(Costs materials, int diamonds) {
	if (diamonds > 0) materials.push_back({Items::Diamond.type, Items::Diamond.id, diamonds});
	return materials;
}

} // namespace

SCREEN(TryPurchase, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void TryPurchase::Created() {
	SetText("Title", Word(Words::MoreTries));
	SetText("Hint", Word(WhatFor));
	SetText("Button/Text", Word(Words::MoreTries));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Button", &TryPurchase::OnClickTrueBtn);
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // he has new ones
	RankLists::tryBought->Add(*this, [this](int list) {
		if (list != Next().list) return;
		if (callback) callback();
		LoadPanel::ClosePanel(node);
	});
}

void TryPurchase::Frame() {
	Offer offer = Next();
	SetText("Times", Format("{0}{1}/{2}", Word(TriesLeft), offer.left, offer.most));
	Find<CostList>("Material")->Show(PriceOf(offer.materials, offer.diamonds));
	ShowAsReady(At("Button"), !offer.WhyNotSold());
}

// Gives the number of a text, or 0 if a try can be bought: with 2 of 3 tries left the answer is 0,
// with 3 of 3 it is 1313.
int TryPurchase::Offer::WhyNotSold() const { return closed ? closed : left < most ? 0 : int(HasTries); }

void TryPurchase::OnClickTrueBtn() {
	Offer offer = Next();
	if (int why = offer.WhyNotSold()) return Toast(why);
	if (!offer.materials.AreMet()) return Toast(Costs::NotEnough);
	if (!Purchase::CheckDiamonds(offer.diamonds)) return;
	Open<LoadingPanel>();
	ServicesDataMethod::buyBossTimes(offer.list, offer.diamonds);
}
