#pragma once

#include "game/items/PropInfo.h"
#include "game/items/costs/Costs.h"
#include "game/world/places/ProgressInfo.h"

/// The melting furnace. It burns timber and melts old equipment into energy; a full gauge is one piece for the anvil.
class Furnace {
public:
	static constexpr int Full = 1000; ///< fuel and energy count in tenths of a percent

	static MeltingCastingInfo &State();
	static Cost Timber();
	/// Tells the player why it refuses.
	static void AddFuel();

	static bool CanMelt(const PropInfo &piece);
	/// How much is left of it, 1 for a new one.
	static float Condition(const PropInfo &piece);
	/// The state that melting these would leave; its fuel may be below 0.
	static MeltingCastingInfo After(const Records<PropInfo> &pieces);
	/// Entries of the backpack. False when the fuel does not last.
	static bool Melt(Records<PropInfo> pieces);
};
