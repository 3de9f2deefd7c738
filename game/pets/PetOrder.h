#pragma once

#include "game/save/Records.h"

struct Pet;

/// The orders in which screens list pets. Each screen has its own; one that sorts the pet house itself leaves it so
/// for the others, and for the save.
class PetOrder {
public:
	/// Those in line-ups first, then the strongest, then the higher species.
	static void ForList(Records<Pet> &pets);
	/// The same with the lower species first; line-ups of exploration maps do not count.
	static void ForAwakening(Records<Pet> &pets);
	static void ByStrength(Records<Pet> &pets);
	static void ByLineUp(Records<Pet> &pets);
	/// Moves those in line-ups to the front. All others stay in the order in which they are.
	static void LineUpsFirst(Records<Pet> &pets);
	/// Those that would be missed least come first.
	static void AsMaterial(Records<Pet> &pets);
};
