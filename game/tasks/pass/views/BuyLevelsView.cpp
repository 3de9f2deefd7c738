/*
 * Lets the player choose a number of levels, shows what they bring and cost, and starts the
 * payment in diamonds. Any change of the count, and a new day, leads to InitBuyExpUI, which works
 * out prizes, price and texts anew from the count control and GamePass. Nothing is granted here.
 */
#include "game/tasks/pass/views/BuyLevelsView.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/shop/delivery/Purchase.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/pass/views/PrizeSlot.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(BuyLevelsView)

namespace {

enum {
	BuyLevels = 2177,
	WhatItBrings = 2190,
	SoManyLevels = 2191,
	UpToLevel = 2192,
	FreeRewards = 2242,
	PaidRewards = 2243,
	Needs = 2244,
	BuyFor = 14821
};

} // namespace

void BuyLevelsView::Created() {
	levels = At("ChooseNum")->All<CountControl>().at(0);
	// The limit is a function, so it can follow the player's level. It is at least 1, which keeps
	// the range valid when no level is left.
	levels->SetRange(1, [] { return std::max(GamePass::MostLevelsToBuy(), 1); });
	levels->changed.Add([this](int) { InitBuyExpUI(); });
	OnClick("TrueBtn", &BuyLevelsView::OnClickBuyExpTrueBtn);
	UpdateChains::dateChanged->Add(*this, [this] { // yesterday's tasks may have brought a level
		// The limit may have sunk below the chosen count, so the count is fitted into the range
		// before the redraw.
		levels->Set(levels->CountInRange());
		InitBuyExpUI();
	});
	OnClick("Ret", [this] { node->Show(false); });
}

void BuyLevelsView::Init(GamePass::Place shownAt) {
	place = shownAt;
	levels->Set(1);
	// Drawn in any case, since the place or the player's level can differ while the count is still
	// 1.
	InitBuyExpUI();
}

int BuyLevelsView::GetNeedMoney() const { return GamePass::LevelPrice() * levels->Count(); }

void BuyLevelsView::InitBuyExpUI() {
	int count = levels->Count(), reached = GamePass::Book().Lv + count;
	std::string lacking = "    " + InRed(Word(Needs) + GamePass::NameOf(GamePass::Second, place));
	SetText("Title", Word(BuyLevels));
	Uncovered::Keep(Find<Text>("Property/1/Diamond/Num"), DiamondCount::Text);
	SetText("T1/Text", Word(FreeRewards));
	// The first paid tier is unowned only when PaidTiers fell back to the second, which is why the
	// red note names that one.
	SetText("T2/Text", Word(PaidRewards) + (GamePass::Owns(PaidTiers().front()) ? "" : lacking));
	ShowPrizes("Free", {GamePass::Free});
	// ShowPrizes fills the list and also gives the number of entries for this text.
	SetText("Hint", Format(Word(WhatItBrings), reached, ShowPrizes("Pay", PaidTiers())));
	SetText("ChooseNum/Title", Format(Word(SoManyLevels), count) + "  " + Format(Word(UpToLevel), reached));
	SetText("TrueBtn/Text", Format(Word(BuyFor), GetNeedMoney()));
}

std::vector<GamePass::Tier> BuyLevelsView::PaidTiers() const {
	std::vector<GamePass::Tier> owned;
	// On the tab an owned third tier is left out, because the place does not show it.
	for (auto tier : {GamePass::Second, GamePass::Third})
		if (tier <= GamePass::LastTier(place) && GamePass::Owns(tier)) owned.push_back(tier);
	return owned.empty() ? std::vector{GamePass::Second} : owned;
}

size_t BuyLevelsView::ShowPrizes(const std::string &list, const std::vector<GamePass::Tier> &tiers) {
	auto prizes = GamePass::PrizesAhead(levels->Count(), tiers);
	PrizeSlot::Fill(At(list + "Drop/Viewport/Content"), At("Item"), prizes);
	SetText(list + "Null", prizes.empty() ? Word(Words::None) : "");
	return prizes.size();
}

void BuyLevelsView::OnClickBuyExpTrueBtn() {
	if (GamePass::LevelsLeft() == 0) return Toast(Words::AtHighestLevel);
	// No price, or too few diamonds, ends it here. At a price of 60, three levels need 180.
	if (GetNeedMoney() < 1 || !Purchase::CheckDiamonds(GetNeedMoney())) return;
	// The count goes along with the payment, for the levels are granted only when the purchase is
	// confirmed.
	Purchase::PayDiamonds(GetNeedMoney(), GamePass::LevelsReason, {}, 0, 0, levels->Count());
}
