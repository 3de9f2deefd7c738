#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/growth/awakening/AwakenPlans.h"

class PetCell;

/// What stands in a slot of an awakening: a pet, stones, or nothing yet.
struct AwakenFilling {
	std::shared_ptr<Pet> pet;
	RaceStone stones;

	bool IsEmpty() const { return !pet && stones.id == 0; }
};

/// The dialog in which the player fills one slot of an awakening by hand.
class AwakenChooser : public Panel {
public:
	/// Offers what fits the slot and is not taken by the `others`, with its `present` filling first.
	void Ask(const AwakenPlan &others, const AwakenSlot &slot, const AwakenFilling &present,
	         std::function<void(const AwakenFilling &)> chosen);

	void Created() override;

private:
	void Add(const AwakenFilling &filling, const AwakenPlan &others);
	void Mark(size_t place);
	void OnClickConfirm();
	void Close() { node->Show(false); }

	struct Entry {
		AwakenFilling filling;
		Ref<PetCell> cell;
	};
	std::vector<Entry> entries;
	size_t marked = 0;
	std::function<void(const AwakenFilling &)> chosen;
};
