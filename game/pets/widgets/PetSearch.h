#pragma once

#include "engine/ui/Panel.h"
#include "game/pets/widgets/PetFilter.h"

struct Pet;

/// Narrows a list of pets down by the race, the kind of attack and the stars of their species. It lies hidden over the
/// list until it is asked for. Layouts place it with <petsearch>.
class PetSearch : public Panel {
public:
	bool several = true;   ///< of a group more than one can be chosen
	bool ownStars = false; ///< those of each companion count, not its species'
	FIELDS(several, ownStars)
	Signal<> changed;

	/// Opens it, or closes it when it is open.
	void Toggle();
	bool Passes(int petID) const { return filter.Passes(petID); }
	bool Passes(const Pet &pet) const;
	/// Lets all pass again, and tells nobody.
	void Clear();

	void Created() override;

private:
	void Choose(PetFilter::Group group, int value);
	void ShowChoice();

	PetFilter filter;
};
