/*
 * Shows the pets that have a guard role, lets the player pick one, and draws that pet's details
 * beside the grid. Listed builds the list, InitLeft settles which pet is chosen, and InitRight
 * draws whatever chosen then holds, so InitLeft has to run first. A tap sets chosen and redraws
 * the right side alone. When the screen is uncovered, the list is built again and compared with
 * what the grid holds.
 */
#include "game/home/invasion/guards/HomePetListPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/guards/BuyHomeLimitPanel.h"
#include "game/home/invasion/guards/GuardTexts.h"
#include "game/home/invasion/guards/HomePetStrengthPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(HomePetListPanel)

using InvasionRecords::Invasion;

namespace {
enum { AboutGuards = 1792, HomeBonus, GuardsAre = 1952, AllBought = 1954, OnlyGuardsTrain = 17742 };

/// Those on guard come first.
Records<Pet> Listed() {
	Records<Pet> pets = PlayerData::GetPetHouse();
	// Drops the pets whose role ranks at or below Fighter; it works on the local list, before the
	// sort.
	std::erase_if(pets, [](auto &pet) { return HomeGuards::RoleOf(*pet) <= HomeGuards::Fighter; });
	// The stable partition keeps the house order within both halves, so two calls with nothing
	// changed give equal lists, which the comparison in Created relies on.
	std::ranges::stable_partition(pets, [](auto &pet) { return PetDuty::Serves(*pet, PetProjectionType::家园防守); });
	return pets;
}
} // namespace

void HomePetListPanel::Created() {
	InvasionDialog::Created();
	OnClick("Left/Limit/Image", &HomePetListPanel::OnClickAddLimit);
	OnClick("Right/TrueBtn", [this] {
		if (auto panel = Open<HomePetStrengthPanel>()) panel->Init(chosen);
	});
	Find<PetGrid>("Left/Pets")->tapped = [this](const std::shared_ptr<Pet> &pet) {
		chosen = pet;
		InitRight();
	};
	Uncovered::screens->Add(*this, [this] {
		// This looks at which pets are listed and in what order. A pet that merely grew stronger
		// leaves the lists equal, which is why HomePetStrengthPanel calls InitRight itself.
		if (Find<PetGrid>("Left/Pets")->Pets() == Listed()) return;
		InitLeft();
		InitRight();
	});
}

void HomePetListPanel::FirstFrame() {
	InitLeft();
	InitRight();
	InitLimitNum();
}

void HomePetListPanel::InitLeft() {
	Records<Pet> pets = Listed();
	// Keeps the choice while that pet is still listed, else falls back to the first pet, or to
	// null when the list is empty. InitRight turns that null into the NullInfo view.
	if (!std::ranges::count(pets, chosen)) chosen = pets.empty() ? nullptr : pets.front();
	Find<PetGrid>("Left/Pets")->Show(pets, GuardTexts::WhyNone(false));
}

void HomePetListPanel::InitRight() {
	At("Right")->Show(chosen != nullptr);
	At("NullInfo")->Show(!chosen);
	if (!chosen) return;
	Pet &pet = *chosen;
	auto &row = *CSV::pet_def::Find(pet.ID);
	Find<PetGrid>("Left/Pets")->Select({chosen});
	Find<PetPortrait>("Right/Portrait")->Show(pet);
	InvasionTexts::ShowLines(At("Right/Kind"), {Word(Words::RoleIs) + GuardTexts::Role(pet), GuardTexts::Gift(pet),
	                                            GuardTexts::Patrol(pet), GuardTexts::AttackKind(pet)});
	SetText("Right/AIDesc", row.pet_ai_type() < 1 ? Word(Words::None) : DescFormat::GetDesc(row.pet_ai_desc()));
	std::string factor = AsText(PetData::GetBaseAttrib(pet, Attributes::HomeAttack, true));
	InvasionTexts::ShowLines(
	    At("Right/Attrib"),
	    {GuardTexts::Attribute(pet, Attributes::Hp), GuardTexts::Attack(pet), GuardTexts::Defence(pet),
	     InvasionTexts::AttributeLine(Attributes::HomeAttack, factor + InvasionTexts::InBrackets(Word(HomeBonus)))});
	bool isGuard = row.type() == HomeGuards::Guard;
	SetText("Right/Hint", Word(isGuard ? AboutGuards : OnlyGuardsTrain));
	// Training is offered to the Guard type alone; the other listed pets get the hint text and no
	// button.
	At("Right/TrueBtn")->Show(isGuard);
}

void HomePetListPanel::InitLimitNum() {
	// Shows placed pets over the limit, so 3 placed of 5 reads 3/5. The uncovered handler does not
	// redraw this line, so whoever changes either number has to call it.
	SetText("Left/Limit/Text",
	        Format("{0}{1}/{2}", Word(GuardsAre), int(Invasion().PlacePetList.size()), PetData::GetHomePetLimit()));
	ShowAsReady(At("Left/Limit/Image"), HomeGuards::CanBuyPlace());
}

void HomePetListPanel::OnClickAddLimit() {
	if (!HomeGuards::CanBuyPlace()) return Toast(AllBought);
	Open<BuyHomeLimitPanel>();
}
