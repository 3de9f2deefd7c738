#pragma once

#include "engine/ui/Panel.h"

#include <array>
#include <set>

/// Narrows a list of pets down by the race, the kind of attack and the stars of their species. It lies hidden over the
/// list until it is asked for. Layouts place it with <petsearch>.
class PetSearch : public Panel {
public:
	bool several = true; ///< of a group more than one can be chosen
	FIELDS(several)
	Signal<> changed;

	/// Opens it, or closes it when it is open.
	void Toggle();
	bool Passes(int petID) const;
	/// Lets all pass again, and tells nobody.
	void Clear();

	void Created() override;

private:
	enum Group { Race, AttackKind, Stars, GroupCount };
	static constexpr int Choices = 5;

	NodeRef ButtonOf(int group, int value) const;
	void Choose(int group, int value);
	void ShowChoice();

	std::array<std::set<int>, GroupCount> chosen; ///< an empty group lets all pass
};
