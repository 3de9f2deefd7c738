/*
 * Keeps a list of pets, a search and the picks in step for the screens built on it. Init starts
 * over without picks, List keeps those still listed, and both end in ShowPicked, which has the
 * derived screen fill the refund row.
 */
#include "game/pets/house/parting/PetPickPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/pets/PetOrder.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetSearch.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/units/PetData.h"

void PetPickPanel::Created() {
	PetData::ClearPetErrorData();
	grid = Find<PetGrid>("Pets");
	grid->tapped = [this](const auto &pet) { OnClickPetItem(pet); };
	search = Find<PetSearch>("Search");
	search->changed.Add([this] { Init(); });
	OnClick("SearchBtn", [this] { search->Toggle(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	Uncovered::screens->Add(*this, [this] { // some may have come or gone
		if (grid->Pets() != Listed()) List();
	});
}

void PetPickPanel::Init() {
	picked.clear();
	List();
}

Records<Pet> PetPickPanel::Listed() {
	PetOrder::ByStrength(PlayerData::GetPetHouse());
	Records<Pet> pets = Candidates();
	// Chosen before the search is applied: no candidates at all gives the screen's own text,
	// otherwise an empty list can only be the search's doing.
	whyNone = PetTexts::WhyNone(pets.empty() ? TextForNone() : PetWords::NoneMatches);
	std::erase_if(pets, [&](const auto &pet) { return !search->Passes(*pet); });
	return pets;
}

void PetPickPanel::List() {
	Records<Pet> pets = Listed();
	std::erase_if(picked, [&](const auto &pet) { return !Util::ArrayContain(pets, pet); });
	grid->Show(pets, whyNone);
	ShowPicked();
}

void PetPickPanel::OnClickPetItem(const std::shared_ptr<Pet> &pet) {
	// Erasing nothing means that the pet was not picked yet, so one tap picks and the next
	// unpicks.
	if (std::erase(picked, pet) == 0) picked.push_back(pet);
	ShowPicked();
}

void PetPickPanel::ShowPicked() {
	grid->Select(picked);
	auto row = Find<PetStrip>("Refund");
	row->Clear();
	ShowRefund(*row);
}
