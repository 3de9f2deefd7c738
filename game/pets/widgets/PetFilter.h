#pragma once

#include <array>
#include <set>
#include <string>

/// Which pets a list shows, by the race, the kind of attack and the stars of their species, and what the choices are
/// called. A group in which nothing is chosen lets all pass.
class PetFilter {
public:
	enum Group { Race, AttackKind, Stars };
	static constexpr Group Groups[] = {Race, AttackKind, Stars};
	static constexpr int Choices = 5; ///< in each group, counted from 1

	static std::string Title(Group group);
	static std::string Label(Group group, int value);

	bool IsChosen(Group group, int value) const { return chosen[group].contains(value); }
	/// Chooses it, or takes the choice back. Without `several` it takes the place of the others of its group.
	void Flip(Group group, int value, bool several = true);
	/// With `stars`, those of a companion count in place of its species'.
	bool Passes(int petID, int stars = 0) const;

private:
	std::array<std::set<int>, std::size(Groups)> chosen;
};
