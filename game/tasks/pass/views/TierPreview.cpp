/*
 * Shows the free tier and one paid tier side by side, and passes the paid one on to ConfirmView.
 * Init must run before the buy button is used, because it stores the goods to ask for.
 */
#include "game/tasks/pass/views/TierPreview.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/Goods.h"
#include "game/tasks/pass/views/ConfirmView.h"
#include "game/tasks/pass/views/PrizeSlot.h"

COMPONENT_NAME(TierPreview)

namespace {
enum { BuyThePass = 2182, WhatThePassBrings = 2196 };
}

void TierPreview::Created() {
	OnClick("TrueBtn", &TierPreview::OnClickBuyBoxUITrueBtn);
	OnClick("Ret", [this] { node->Show(false); });
}

void TierPreview::Init(GamePass::Tier tier, GamePass::Place place) {
	CodexShopID = GamePass::GoodsOf(tier, place);
	SetText("Title", Word(WhatThePassBrings));
	SetText("TrueBtn/Text", Word(BuyThePass));
	ShowTier("Reward/1/", GamePass::Free, place);
	ShowTier("Reward/2/", tier, place);
	// Set for both paid tiers, since an earlier preview may have left the other one's picture. On
	// the tab the picture is left as it is.
	if (place == GamePass::StandAlone)
		Find<Image>("Reward/2/Box")->sprite =
		    LoadSprite::GetCodexUIRes(tier == GamePass::Second ? "PayBoxBox_2" : "PayBoxBox_3");
}

void TierPreview::ShowTier(const std::string &row, GamePass::Tier tier, GamePass::Place place) {
	SetText(row + "Box/Text", GamePass::NameOf(tier, place));
	PrizeSlot::Fill(At(row + "Scroll View/Viewport/Content"), At(row + "Item"), GamePass::PreviewOf(tier));
}

// The question is a sibling of this view, so it is looked for on the parent.
void TierPreview::OnClickBuyBoxUITrueBtn() { ConfirmView::Ask(node->Parent(), ShopType::Package, CodexShopID); }
