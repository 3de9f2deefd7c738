/*
 * Offers to pay items for opening something, and beside that a pack from the shop. Init fills the
 * panel, stores the cost and binds the payment; OfferPack then looks for the pack, and ShowPack
 * decides whether its button is seen.
 */
#include "game/world/places/prompts/UsePropUnLockPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/save/GameInfoData.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "tables/novice_benefits_def.h"

COMPONENT_NAME(UsePropUnLockPanel)

namespace {
enum : int { Needs = 1681 };
}

void UsePropUnLockPanel::Created() {
	ClosesOn({"Ret"});
	// This is registered before Init has set a pack, so ShowPack has to cope with null.
	Uncovered::screens->Add(*this, [this] { ShowPack(); }); // he may have bought it
}

void UsePropUnLockPanel::Init(std::string Title, std::string Desc, std::string buttonName, const Sprite *showIcon,
                              const PropInfo &prop, std::function<void()> callback, int NoviceBenefitPushID) {
	SetText("Title", std::move(Title));
	SetText("Content/Desc", std::move(Desc));
	SetText("Content/Button/Text", std::move(buttonName));
	SetPicture("Content/Icon", showIcon);

	cost = {prop.Type, prop.ID, prop.Num};
	ShowCost();
	OnClick("Content/Button", [this, callback] {
		// A failed payment leaves the panel open, so the player can still turn to the pack. The
		// callback runs only after payment and closing.
		if (!Costs{cost}.Pay()) return Toast(Words::NotEnough);
		Close();
		if (callback) callback();
	});
	OfferPack(NoviceBenefitPushID);
}

void UsePropUnLockPanel::ShowCost() {
	// The lambda holds its own copy of the cost but asks for the owned count each time it runs: 2
	// of 5 reads 2/5 and is red.
	Uncovered::Keep(Find<Text>("Content/Consume"), [cost = cost] {
		std::string line = Word(Needs) + PropModule::GetPropName(cost.type, cost.id) +
		                   Punctuation::Bracketed(Format("{0}/{1}", cost.Owned(), cost.count));
		return cost.IsMet() ? line : InRed(line);
	});
}

void UsePropUnLockPanel::OfferPack(int row) {
	// Row 0 or an unknown row leaves the pack null, which hides the gift button.
	pack = CSV::novice_benefits_def::Find(row) ? GameInfoData::Me->noviceBenefit->AddADPushShop(row) : nullptr;
	ShowPack();
	OnClick("Content/Gift", [this] {
		if (auto offer = Open<NoviceBenefitPushPanel>()) offer->Init(pack, {});
	});
}

void UsePropUnLockPanel::ShowPack() {
	if (pack) pack->ResetShopData();
	At("Content/Gift")->Show(pack && pack->Inventory() != 0);
}
