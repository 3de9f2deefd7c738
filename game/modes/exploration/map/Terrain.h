#pragma once

#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/units/IAttacked.h"

#include <map>
#include <vector>

namespace CSV {
class survive_terrain_def;
}

namespace NewMap_2 {

/// The ground of the map that is open: boxes that need gear, and those that change whoever stands there.
class OutMapSceneTerrainManager {
public:
	using Rows = std::vector<const CSV::survive_terrain_def *>;
	static Global<OutMapSceneTerrainManager> Me;

	void Init(int mapID);
	/// The hero has to wear all that the box asks for, and none of it may be worn out. Monsters stay away from it.
	bool AbleIntoCoordinate(OutMapUnitType unit, Coordinate box) const;
	/// The boxes that the hero must not enter as he is.
	Coordinates GetCannotGoCoordinate() const;
	/// What he would have to put on to come to one of these boxes; 0 if one is open to him, or none ever.
	int GearToReach(const Coordinates &boxes) const;
	const Rows &At(Coordinate box) const;

private:
	std::map<Coordinate, Rows> outMapSceneTerrainDic, outMapSceneConditionTerrainDic;
};

/// Gives a unit the buffs of the ground on which it stands. The unit tells where that is.
class OutMapUnitLocatedTerrainManager {
public:
	void CheckTerrain(IAttacked &unit, Coordinate box);

private:
	Coordinate currentCoordinate = Coordinate::none;
};

} // namespace NewMap_2
