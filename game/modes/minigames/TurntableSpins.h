#pragma once

#include "game/save/Saved.h"

/// The spins of one wheel of fortune. Whoever offers it keeps them with the game, so a spin that was paid for is still
/// there when the game has ended meanwhile.
struct TurntableSpins {
	int Done = 0;
	int Bought = 0; ///< besides the free one

	SAVED(Done, Bought)

	bool IsOneLeft() const { return Done <= Bought; }
};
