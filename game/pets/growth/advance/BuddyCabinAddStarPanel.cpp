/*
 * Shows a pet beside itself with one more star, together with the gains and the cost, and buys
 * that star on confirmation. Refresh redraws everything from the pet, so it runs on Init, after a
 * purchase and when the screen is uncovered. Once the pet has all stars, the same panel turns into
 * a plain notice whose button closes it.
 */
#include "game/pets/growth/advance/BuddyCabinAddStarPanel.h"

#include "game/home/AttributeNames.h"
#include "game/items/costs/CostLine.h"
#include "game/pets/growth/advance/PetStarUp.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGains.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/units/PetData.h"

COMPONENT_NAME(BuddyCabinAddStarPanel)

namespace {
enum : int { AddStar = 1408, AllStars = 1421, NothingToPay = 1423, NewStar = 1507 };
}

void BuddyCabinAddStarPanel::Created() {
	OnClick("True", &BuddyCabinAddStarPanel::OnClickLvUpBtn);
	OnClick("False", &BuddyCabinAddStarPanel::OnClose);
	OnClick("Ret", &BuddyCabinAddStarPanel::OnClose);
	Uncovered::screens->Add(*this, [this] {
		if (pet) Refresh();
	});
}

void BuddyCabinAddStarPanel::Init(std::shared_ptr<Pet> p) {
	pet = std::move(p);
	pet ? Refresh() : OnClose();
}

bool BuddyCabinAddStarPanel::HasAllStars() const { return pet->StarLv >= PetStarUp::MostStars; }

void BuddyCabinAddStarPanel::Refresh() {
	ShowGains(); // gives a pet without stars those of its species
	// Copied after ShowGains, so that the preview starts from the stars this call may have set.
	// Changing the copy leaves the real pet alone.
	Pet next = *pet;
	// At the most stars this goes one beyond the maximum, which is why the preview is hidden
	// below.
	next.StarLv = std::min(pet->StarLv, PetStarUp::MostStars) + 1;
	Find<PetPortrait>("Now")->Show(*pet);
	Find<PetPortrait>("Next")->Show(next);
	At("Next")->Show(!HasAllStars());
	SetText("Max", HasAllStars() ? Word(AllStars) : "");
	SetText("NoCost", HasAllStars() ? Word(NothingToPay) : "");
	// Without a next star there is no cost, and an empty list is shown.
	Find<CostList>("Costs")->Show(PetStarUp::CostOfNext(*pet).value_or(Costs()));
	SetText("True/Text", Word(HasAllStars() ? Words::Confirm : AddStar));
}

void BuddyCabinAddStarPanel::ShowGains() {
	float hp = PetData::GetBaseAttrib(*pet, Attributes::Hp, true);
	auto [attack, defence] = PetDuty::BonusOf(*pet);
	// These stay empty for a pet with all stars, so its rows have no next value.
	std::optional<float> nextHp, nextAttack, nextDefence;
	if (!HasAllStars()) {
		nextHp =
		    PetData::GetNextLvFightBaseAttrib(*pet, pet->StarStrengthenLV, pet->StarLv + 1,
		                                      ToFloat(pet->StarGrowVauleString), pet->awakenLv, Attributes::Hp, true);
		nextAttack = attack + PetData::GetPetNextStarAtt(*pet);
		nextDefence = defence + PetData::GetPetNextStarDefend(*pet);
	}
	Find<PetGains>("Gains")->Show({
	    {AttributeName(Attributes::Hp), hp, nextHp},
	    {PetTexts::Bare(PetWords::AttackIs), attack + PetData::GetPetAtt(*pet, true), nextAttack},
	    {PetTexts::Bare(PetWords::DefenceIs), defence + PetData::GetPetDefend(*pet, true), nextDefence},
	});
}

void BuddyCabinAddStarPanel::OnClickLvUpBtn() {
	if (!pet || HasAllStars()) return OnClose();
	if (!PetStarUp::AddStar(*pet)) return Toast(Costs::NotEnough);
	// The panel stays open and already offers the star after this one.
	Refresh();
	Toast(NewStar);
}

void BuddyCabinAddStarPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The pet list may lie behind this panel and still show the old stars.
	if (BuddyCabinListPanel::Me) BuddyCabinListPanel::Me->InitRight();
}
