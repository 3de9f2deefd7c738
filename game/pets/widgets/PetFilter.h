#pragma once

#include <array>
#include <set>
#include <string>

struct Pet;

/// Which pets a list shows, by their race, kind of attack and stars, and what the choices are called. A group in which
/// nothing is chosen lets all pass.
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
	/// Whether the choice in a group lets that value pass.
	bool Allows(Group group, int value) const;
	bool Passes(int petID) const;
	/// A companion has stars of its own. More than there are choices count as the last one.
	bool Passes(const Pet &pet) const;

private:
	bool Passes(int petID, int stars) const;

	std::array<std::set<int>, std::size(Groups)> chosen;
};
