#pragma once

#include "game/items/costs/Costs.h"

/// The beginning of the first chain: the ecology tracker among the butterflies, and the two energy locks that call up
/// the giant lizard.
class ButterflyRiddle {
public:
	static Costs Sample();
	/// False when the player has no sample.
	static bool PutInSample();
	/// World seconds until the tracker's result is ready.
	static int64_t TrackingLeft();
	static void ReadResult();

	static Costs LockMaterial();
	static bool &IsLocked(int lock);
	/// False when the material is missing.
	static bool Lock(int lock);
};
