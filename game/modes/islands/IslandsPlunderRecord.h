#pragma once

#include "game/save/Saved.h"

#include <string>

namespace IslandsPlunder {

/// A line of the player's history on the islands.
struct IslandsPlunderRecord {
	enum Type { Stay = 1, Lost, Attack, Queue };
	static constexpr int GivenUp = -2; ///< in place of another player

	int64_t date = 0; ///< on the game's calendar
	int recordType = 0, islandID = 0;
	int occupyTime = 0; ///< minutes
	int userID = 0;     ///< the other player
	std::string nickname;
	int result = 0;
	int loss = 0;       ///< minutes of yield that were won, or lost
	int otherDrop = 0;  ///< which extra of the island came with it; -1 for none
	int candidate = -1; ///< what became of the player's place in its queue

	SAVED(date, recordType, islandID, occupyTime, userID, nickname, result, loss, otherDrop, candidate)
};

} // namespace IslandsPlunder
