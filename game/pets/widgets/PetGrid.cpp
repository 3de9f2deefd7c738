/*
 * Keeps the cells in step with the list of pets: the cell at a place shows the pet at the same
 * place. Show refills the cells that exist, hides the surplus and adds missing ones, and Frame
 * goes on adding until each pet has a cell. Cells are never removed, so there can be more or fewer
 * of them than pets, and whatever walks over both stops at the smaller number.
 */
#include "game/pets/widgets/PetGrid.h"

#include "game/app/Util.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Pet.h"

COMPONENT_NAME(PetGrid)

static constexpr size_t NewCellsPerFrame = 30;

void PetGrid::Created() {
	Uncovered::screens->Add(*this, [this] { // they may have grown
		for (size_t place = 0; place < std::min(pets.size(), cells.size()); place++) Fill(place);
	});
}

void PetGrid::Show(Records<Pet> next, const std::string &whenEmpty) {
	auto placeIn = [this](const Records<Pet> &list) { return std::ranges::find(list, selected[0]) - list.begin(); };
	// The places must be compared before `pets` is replaced below. A pet that is missing from a
	// list gets that list's size as its place; if this leads to Reveal, FindCell finds no such pet
	// and does nothing.
	bool hasMoved = selected.size() == 1 && Util::ArrayContain(pets, selected[0]) && placeIn(pets) != placeIn(next);
	pets = std::move(next);
	SetText("Null", pets.empty() ? whenEmpty : "");
	for (size_t place = 0; place < cells.size(); place++) {
		cells[place]->node->Show(place < pets.size());
		if (place < pets.size()) Fill(place);
	}
	AddCells();
	if (hasMoved) Reveal(selected[0]);
}

void PetGrid::Refresh(const std::shared_ptr<Pet> &pet) {
	auto place = size_t(std::ranges::find(pets, pet) - pets.begin());
	if (place < std::min(pets.size(), cells.size())) Fill(place);
}

void PetGrid::Frame() { AddCells(); }

Task PetGrid::FindCell(std::shared_ptr<Pet> pet) {
	// The pet is looked up only after the wait, because the list may have been filled anew in the
	// meantime and the pet moved or gone.
	co_await Until([this] { return cells.size() >= pets.size(); });
	auto place = size_t(std::ranges::find(pets, pet) - pets.begin());
	if (place < std::min(pets.size(), cells.size())) BringIntoView(cells[place]->node);
}

void PetGrid::AddCells() {
	// With 70 pets and no cells yet, three calls bring the count to 30, 60 and 70. With 10 pets
	// and 30 cells the end is 10, and the loop does not run.
	for (size_t end = std::min(pets.size(), cells.size() + NewCellsPerFrame); cells.size() < end;) {
		NodeRef cell = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		cell->name = AsText(int(cells.size()));
		cells.push_back(cell->Get<PetCell>());
		Fill(cells.size() - 1);
	}
}

void PetGrid::Fill(size_t place) {
	cells[place]->Show(*pets[place], fighting);
	if (dress) dress(cells[place]->node, pets[place]);
	// The handler holds the place and reads the pet when tapped. Its own copy of the pointer keeps
	// the pet alive while `tapped` runs, even if that replaces the list.
	cells[place]->OnTap([this, place] {
		auto pet = pets[place]; // the handler may fill the list anew
		if (tapped && taps.IsMeant(place, pet.get())) tapped(pet);
	});
	Mark(place);
}

void PetGrid::Mark(size_t place) {
	bool isSelected = Util::ArrayContain(selected, pets[place]);
	cells[place]->Select(isSelected);
	// Selection outranks blinking. Marking again after each fill also stops the blinking of a cell
	// whose new pet is not notable.
	cells[place]->Blink(!isSelected && Util::ArrayContain(blinking, pets[place]));
}

void PetGrid::MarkAll() {
	for (size_t place = 0; place < std::min(pets.size(), cells.size()); place++) Mark(place);
}

void PetGrid::Select(Records<Pet> chosen) {
	selected = std::move(chosen);
	MarkAll();
}

void PetGrid::Blink(Records<Pet> notable) {
	blinking = std::move(notable);
	MarkAll();
}
