/*
 * Shows the pet that fights, its food, the house level and the assist slots. Init draws the whole
 * panel, ShowFightPet the pet alone, and Frame only what changes with time: food, fodder and the
 * Feed button. Each asks PetData for the fighting pet afresh instead of keeping it, so a change
 * made in the pet list is picked up.
 */
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"

#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/assist/AssistSlots.h"
#include "game/pets/house/level/PetHouseWorks.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(BuddyCabinFormUpPanel)

namespace {

enum : int { HouseLevelIs = 1437 };

void OpenList(IntoBuddyCabinListPanelType type) {
	if (auto list = Open<BuddyCabinListPanel>()) list->Init(type, 0);
}

/// "33/100 (33%)"
std::string FoodOf(const Pet &pet, int capacity) {
	// Widened before multiplying, as a value above about 21 million times 100 would overflow an
	// int. The division rounds down, so 50 of 120 gives 41, and a capacity of 0 gives 0 instead of
	// a division by zero.
	int64_t percent = capacity > 0 ? int64_t(pet.FoodValue) * 100 / capacity : 0;
	return Format("{0}/{1}{2}{3}%{4}", pet.FoodValue, capacity, Word(Words::OpenBracket), percent,
	              Word(Words::CloseBracket));
}

} // namespace

void BuddyCabinFormUpPanel::Created() {
	Find<PetCell>("Pet")->OnTap([] { OpenList(IntoBuddyCabinListPanelType::伙伴上阵); });
	OnClick("Attrib", &BuddyCabinFormUpPanel::OnClickPetAttribBtn);
	OnClick("Feed", &BuddyCabinFormUpPanel::OnClickFeedPet);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// Init is registered as the way to redraw this panel, so it has to stay fit to run many times.
	Uncovered::screens->Add(*this, [this] { Init(); });
}

void BuddyCabinFormUpPanel::Init() {
	// Must come first, since the pet and the slots drawn below depend on who is on duty.
	PetLeaving::UpdateDuties();
	ShowFightPet();
	SetText("HouseLevel", Word(HouseLevelIs) + AsText(PetHouseWorks::Level()));
	Find<AssistSlots>("Assist")->Show();
}

void BuddyCabinFormUpPanel::ShowFightPet() {
	auto pet = PetData::GetFightPet();
	// An empty place is told by the ID and not by a null pet: when the table has no such species,
	// the cell is emptied and Attrib is not shown as ready.
	auto *species = CSV::pet_def::Find(pet->ID);
	auto cell = Find<PetCell>("Pet");
	species ? cell->Show(*pet) : cell->ShowEmpty();
	ShowAsReady(At("Attrib"), species);
	// Brings food and fodder in line with the pet at once.
	Frame();
}

/// It grows hungry while he looks.
void BuddyCabinFormUpPanel::Frame() {
	auto pet = PetData::GetFightPet();
	auto *species = CSV::pet_def::Find(pet->ID);
	SetText("Food", PetTexts::Labelled(Word(PetWords::Food), species ? FoodOf(*pet, species->food_load()) : "0"));
	SetText("Fodder",
	        PetTexts::Labelled(Word(PetWords::Fodder), species ? AsText(PetFeeding::FodderAtHand(*pet)) + "/1" : "0"));
	// Ready only if there is a pet and PetFeeding has no reason to refuse it.
	ShowAsReady(At("Feed"), species && !PetFeeding::Refusal(*pet));
}

void BuddyCabinFormUpPanel::OnClickPetAttribBtn() {
	if (PetData::GetFightPet()->ID == 0) return Toast(Words::NobodyFights);
	OpenList(IntoBuddyCabinListPanelType::查看属性);
}

void BuddyCabinFormUpPanel::OnClickFeedPet() {
	auto pet = PetData::GetFightPet();
	if (pet->ID == 0) return Toast(Words::NobodyFights);
	// A feeding that did not take place leaves the display as it is.
	if (PetFeeding::FeedOne(*pet)) ShowFightPet();
}
