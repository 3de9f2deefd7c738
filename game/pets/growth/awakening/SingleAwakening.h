#pragma once

#include "game/pets/growth/awakening/AwakenChooser.h"

class PetGrid;

/// The page on which one pet is awakened: the pets on the left, and on the right what the chosen one would gain and a
/// slot for each material. What could be done now blinks.
class SingleAwakening : public Panel {
public:
	Signal<> awakened;
	Ref<AwakenChooser> chooser; ///< lies over the whole screen

	/// Without a pet the first of the list is chosen.
	void Begin(std::shared_ptr<Pet> pet);

	void Created() override;

private:
	void ShowList();
	void Choose(std::shared_ptr<Pet> pet);
	void ShowPet();
	void ShowGains();
	void ShowSlots();
	void ShowSlot(PetCell &cell, size_t index, bool couldBeFilled) const;
	/// What the slots hold, but for one.
	AwakenPlan PlanWithout(size_t index) const;
	void OnClickSlot(size_t index);
	int WhyNotAwaken() const;
	void OnClickAwaken();
	void Awaken(const AwakenPlan &plan);
	Task Shine();

	Ref<PetGrid> grid;
	std::shared_ptr<Pet> currentSelectPet;
	std::vector<AwakenSlot> slots;
	std::vector<AwakenFilling> fillings; ///< one for each slot
};
