#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"

namespace VolcanicIsland {

/// How far the player is on the volcanic island.
class VolcanicIsland : public InSlot<VolcanicIsland> {
public:
	bool activeEnergyBall = false;
	void EventPass(int EventID) { NotYet(); }

	/// A herd appears on the island.
	void AddRace(int RaceID) { NotYet(); }
	bool IsFinishFourPigment() { return NotYet(false); } ///< all four pigments have been made
	bool IsFinishThreeAltar() { return NotYet(false); }  ///< all three altars have been used
};

} // namespace VolcanicIsland
