#pragma once

#include "game/save/Records.h"

#include <optional>

struct PropInfo;
namespace CSV {
class group_monster_grow;
class pet_def;
}

/// The large relation that comes after a pet which was caught: a single beast, or a formation that grows with each win.
class SnareBoss {
public:
	/// None for a species without one, or whose boss the tables do not have.
	static std::optional<SnareBoss> Of(int petID);

	int ID() const;
	std::string Desc() const;
	/// 0 for none.
	int Picture() const;
	/// The row of a formation; null for a single beast.
	const CSV::group_monster_grow *Formation() const { return formation; }
	/// Of the next fight.
	int Level() const;
	/// Counts a win against the formation at that level, and gives the player what it leaves.
	Records<PropInfo> WinAgainstFormation(int level) const;

private:
	const CSV::pet_def *species = nullptr;
	const CSV::group_monster_grow *formation = nullptr;
};
