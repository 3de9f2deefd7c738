/*
 * Names the fallen pet and what its revival costs, and on confirmation takes the payment and hands
 * over to HomePetInfoPanel::PetRevive.
 */
#include "game/home/invasion/guards/RevivePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/invasion/guards/HomePetInfoPanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/Costs.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"

COMPONENT_NAME(RevivePanel)

void RevivePanel::Init(std::shared_ptr<Pet> pet) {
	constexpr int BringBack = 1744;
	SetText("T1", Format(Word(BringBack), PetTexts::Name(pet->ID)));
	Find<CostList>("Materials")->Show(HomeGuards::RevivalCosts(*pet));
	OnClick("TrueBtn", [this, pet] {
		// Payment comes first: when it fails the pet is not revived, and the dialog stays open.
		if (!HomeGuards::RevivalCosts(*pet).Pay()) return Toast(Costs::NotEnough);
		HomePetInfoPanel::PetRevive(*pet);
		OnClose();
	});
}
