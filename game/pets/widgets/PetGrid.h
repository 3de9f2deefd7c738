#pragma once

#include "game/pets/widgets/PetCell.h"
#include "game/save/Records.h"
#include "game/ui/gestures/EntryTaps.h"

/// Pets to choose from, as cells in a list that scrolls. The cells are called "0", "1" … and serve again when the list
/// is filled anew; a long list gets its cells over several frames. Layouts place it with <pets columns="3">.
///
///     grid->tapped = [this](const std::shared_ptr<Pet> &pet) { Toggle(pet); };
///     grid->Show(pets, Word(NoPets));
///     grid->Select(chosen);
class PetGrid : public Panel {
public:
	std::function<void(const std::shared_ptr<Pet> &)> tapped;
	/// Adds what only this list tells of a pet, each time that its cell is shown.
	std::function<void(NodeRef cell, const std::shared_ptr<Pet> &)> dress;
	/// The line-ups whose members are marked as fighters.
	std::vector<PetProjectionType> fighting = {PetProjectionType::出战};

	/// `whenEmpty` is shown in place of an empty list. A single selected pet stays in view when the order has changed.
	void Show(Records<Pet> pets, const std::string &whenEmpty = {});
	const Records<Pet> &Pets() const { return pets; }
	/// Shows one of them anew.
	void Refresh(const std::shared_ptr<Pet> &pet);
	/// Marks these and no others.
	void Select(Records<Pet> chosen);
	/// Brings that one into view, as soon as its cell is there.
	void Reveal(std::shared_ptr<Pet> pet) { Run(FindCell(std::move(pet)), "reveal"); }
	/// Lets these blink while they are not selected.
	void Blink(Records<Pet> notable);

	void Created() override;
	void Frame() override;

private:
	void AddCells();
	Task FindCell(std::shared_ptr<Pet> pet);
	void Fill(size_t place);
	void Mark(size_t place);
	void MarkAll();

	Records<Pet> pets, selected, blinking;
	std::vector<Ref<PetCell>> cells;
	EntryTaps taps;
};
