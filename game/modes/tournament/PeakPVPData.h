#pragma once

#include "game/save/InSlot.h"

#include <string>

namespace PeakPVP {

/// What the game keeps of the tournament from one run to the next.
class PeakPVPData : public InSlot<PeakPVPData> {
public:
	int version = -1;                         ///< of the service's data that the ranks belong to
	int historyHighestRank = -1;              ///< -1 for none
	OrderedMap<std::string, int> historyRank; ///< by the number of the cup
	bool isFirstEnroll = true;                ///< the rules have not been read yet
	int64_t lastCancelEnrollTime = 0;

	void ResetData() {
		historyHighestRank = -1;
		historyRank = {};
	}

	SAVED(version, historyHighestRank, historyRank, isFirstEnroll, lastCancelEnrollTime)
};

} // namespace PeakPVP
