#pragma once

#include <vector>

struct OutMapUnitData;

namespace NewMap_2 {

/// The boss of a map grows, stage by stage, with the days that the hero has lived there. Its stages are events.
class BossGrowth {
public:
	/// The stage that it reaches now; -1 while it stays as it is. The last one takes a day more.
	static int Next(const std::vector<int> &stages, int event, int liveDay);
	/// Makes it so, and tells the player.
	static void GrowUp(OutMapUnitData &boss, const std::vector<int> &stages, int stage);
};

} // namespace NewMap_2
