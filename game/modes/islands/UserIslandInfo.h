#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <vector>

namespace IslandsPlunder {

/// What the game service says of the player's own islands.
class UserIslandInfo {
public:
	int64_t updateTime = 0;
	int dayResidueTimes = 0;              ///< tries left today
	int dayAddTimes = 0;                  ///< bought today
	int payOccupyTimes = 0;               ///< places bought so far
	std::vector<Json> income, record;     ///< what is still to be paid and told
	std::vector<int> occupyed, candidate; ///< full ids of the islands that he holds, and for which he waits
	int occupyLimit = 0;                  ///< of both together
	int nauticalCoin = 0;
	int score = 0, week = 0;

	/// Takes what an answer tells. False, and nothing has changed, when something that it needs is missing.
	bool Init(const Json &json);
	int PlacesTaken() const { return int(occupyed.size() + candidate.size()); }
	bool WaitsFor(int islandID) const;
};

} // namespace IslandsPlunder
