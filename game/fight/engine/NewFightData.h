#pragma once

#include "game/save/Records.h"

struct Pet;

/// One unit of a formation fight.
struct NewFightTypeUnitInfo {
	int UnitType = 0;  ///< 2 is a pet of the player
	int UnitIndex = 0; ///< its place in the list of units from which it was made
	int MaxHp = 0;
	float Damage = 0; ///< taken so far
};

/// A formation fight.
struct NewFightData {
	Records<Pet> UnitList;                                                ///< the player's pets
	OrderedMap<std::string, Records<NewFightTypeUnitInfo>> HeroSquareDic; ///< the player's side, by column
};
