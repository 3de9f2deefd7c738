/*
 * Heals all pets or repairs all buildings, with isForPets telling which. A tap works out the price
 * again and closes the dialogs, then treats and charges if there is enough gold. If there is not,
 * it opens the advert panel for the same help. The functions registered as aids do that work
 * without taking gold.
 */
#include "game/home/invasion/care/TreatPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"

COMPONENT_NAME(TreatPanel)
SCREEN(TreatPanel, .world = InvasionRecords::HoldRun)

using InvasionRecords::Invasion;

namespace {
enum { WasRepaired = 363, Healed = 1729, HealingCosts = 1731, HealAll = 1740, RepairAll, RepairCosts, AllRepaired };

void Heal(int, Aids::Way) {
	PetData::TreatAllPet(Invasion().MapID);
	Toast(Healed);
}
void Repair(int, Aids::Way) {
	DefendBuildModule::RepairAllBuild();
	Toast(AllRepaired);
}
const Aids::Of healing(AdvertisementType::治疗家园宠物, {.give = Heal});
const Aids::Of repair(AdvertisementType::修复防御设施, {.give = Repair});
} // namespace

void TreatPanel::Init(TreatType treatType) {
	isForPets = treatType == TreatType::宠物;
	SetText("Title", Word(isForPets ? HealAll : RepairAll));
	std::string price = AsText(Price());
	if (BackpackModule::GetPropNum(Items::Gold) < Price()) price = InRed(price);
	SetText("Desc", Format(Word(isForPets ? HealingCosts : RepairCosts), price));
	OnClick("TrueBtn", &TreatPanel::OnClickTrueBtn);
	OnClick("FalseBtn", &TreatPanel::OnClose);
}

int TreatPanel::Price() const {
	return isForPets ? PetData::GetTreatAllPetNeedGold(Invasion().MapID)
	                 : DefendBuildModule::GetRepairAllBuildNeedGold();
}

void TreatPanel::OnClickTrueBtn() {
	// Kept from before the treatment, since it is compared and charged further down, when nothing
	// may be left to treat.
	int price = Price();
	// The dialog of the single pet or building may still be open and would show the life from
	// before.
	LoadPanel::ClosePanel(isForPets ? "HomePetInfoPanel" : "DefendBuildPanel");
	OnClose();
	if (BackpackModule::GetPropNum(Items::Gold) < price) {
		Toast(Words::NotEnoughGold);
		if (auto offer = Open<AdFunctionPanel>())
			offer->Init(isForPets ? AdvertisementType::治疗家园宠物 : AdvertisementType::修复防御设施);
		return;
	}
	isForPets ? PetData::TreatAllPet(Invasion().MapID) : DefendBuildModule::RepairAllBuild();
	Hero::ChangeGold(-price);
	Toast(isForPets ? Healed : WasRepaired);
}
