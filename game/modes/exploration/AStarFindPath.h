#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Global.h"
#include "game/modes/expedition/Coordinate.h"

#include <vector>

namespace NewMap_2 {

using Coordinates = std::vector<Coordinate>;

/// The grid of the exploration map that is open: boxes of 60 units, laid over the map's picture from its lower left
/// corner on. Places are measured from the middle of the picture.
class AStarFindPath {
public:
	static constexpr int GridBoxX = 60, GridBoxY = 60;

	static Global<int> nColumnCount, nRowCount;
	static Global<Coordinates> ObstaclesNodeList; ///< a box stands here once for each of its occupants

	/// For a picture of that size. One column lies beyond its right edge, and nobody can go there.
	static void InitMapInfo(int MapWight, int MapHight);

	/// One more occupant, or one less. The first may ask to be the only one; false when the box was taken.
	static bool AddObstaclesNode(Coordinate box, bool IsPermitRepeat = true);
	static void RemoveObstaclesNode(Coordinate box);
	static bool BoxIsObstacles(Coordinate box);

	static bool BoxIsInMap(Coordinate box);
	static bool BoxIsInMap(Vec2 position);
	/// (0, 0) for a place outside the grid.
	static Coordinate GetBoxCoordinate(Vec2 position);
	/// The middle of a box, also outside the grid.
	static Vec2 GetBoxPosition(Coordinate box);

	/// Up to eight neighbours, from the upper left one clockwise; those of a group, without the group itself.
	static Coordinates GetRoundBox(Coordinate center);
	static Coordinates GetRoundBox(const Coordinates &placeBox);

	/// A question for a way, with copies of all that the answer needs, so that a worker can give it.
	struct Question {
		Coordinate start;
		Coordinates targets;   ///< the way ends at the one that is reached first, though something stands there
		Coordinates passable;  ///< though something stands there
		Coordinates cannotGo;  ///< though nothing does
		Coordinates obstacles; ///< filled in by Ask
		int columns = 0, rows = 0;

		/// Both ends and all between; empty without a way.
		Coordinates FindPath2() const;
	};
	static Question Ask(Coordinate start, Coordinates targets, Coordinates passable = {}, Coordinates cannotGo = {});

private:
	static Global<Vec2> mapMinPosition;
};

} // namespace NewMap_2
