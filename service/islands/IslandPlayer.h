#pragma once

#include "service/Feature.h"

namespace Service {

/// What a player may do at the islands: so many fights a day, and so many islands at once. Both can be bought.
struct IslandPlayer {
	int channel = 0;          ///< where he was last
	int used = 0, bought = 0; ///< tries, today
	int places = 0;           ///< bought, for ever

	static IslandPlayer Of(Call &call);
	void Keep(Call &call) const;
	int TriesLeft(Call &call) const;
	int AllPlaces(Call &call) const;
};

} // namespace Service
