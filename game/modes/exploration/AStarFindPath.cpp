#include "game/modes/exploration/AStarFindPath.h"

#include <algorithm>

namespace NewMap_2 {

Global<int> AStarFindPath::nColumnCount{1}, AStarFindPath::nRowCount{1};
Global<std::vector<Coordinate>> AStarFindPath::ObstaclesNodeList;

bool AStarFindPath::BoxIsInMap(Coordinate box) {
	return box.x >= 0 && box.y >= 0 && box.x < *nColumnCount && box.y < *nRowCount;
}

bool AStarFindPath::BoxIsObstacles(Coordinate box) {
	return std::find(ObstaclesNodeList->begin(), ObstaclesNodeList->end(), box) != ObstaclesNodeList->end();
}

}
