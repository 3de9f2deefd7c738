#pragma once

#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/LostLandInfo.h"

namespace CSV {
class lostland_event_def;
}

/// What happens where a round of the exploration ends. Finds are taken along at once; everything else waits in the list
/// of events, and these are its rules. What is given and what it costs are settled in one call.
class LostLandEvents {
public:
	enum Kind { Finds = 1, Wheel, Boss, Reward, Path, Delivery };

	/// What a box has at its present level; null when its row names nothing.
	static const CSV::lostland_event_def *Of(int box);
	/// The waiting event of that number; null when there is none, or it has no row.
	static const CSV::lostland_event_def *Waiting(int index);

	/// The rows of drop_def that a beaten boss gives: always one, and by chance another.
	static std::vector<int> BossDrops(const CSV::lostland_event_def &event);
	/// Beats a boss without a fight, with one of the purges that the altar gives.
	static void LostLandBossReward(int index);
	/// Takes a hidden path: rounds that cost nothing.
	static void Pass(int index);
	/// Takes the reward of an event whose conditions hold; false, and nothing is given, when they don't.
	static bool TakeReward(int index);
	/// What a delivery asks for.
	static Costs Wanted(const CSV::lostland_event_def &event);
	/// Hands it in for the reward; false, and nothing is taken, when something is missing.
	static bool Deliver(int index);
};
