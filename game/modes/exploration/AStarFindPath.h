#pragma once

#include "engine/base/Global.h"
#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace NewMap_2 {

/// The grid of the exploration map that is open.
class AStarFindPath {
public:
	static Global<int> nColumnCount, nRowCount;
	static Global<std::vector<Coordinate>> ObstaclesNodeList; ///< a cell stands here once for each of its occupants

	static bool BoxIsInMap(Coordinate box);
	static bool BoxIsObstacles(Coordinate box);
};

}
