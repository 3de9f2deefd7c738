#pragma once

#include "game/save/Saved.h"

/// A team of a herd, at its place on the map.
struct RaceModelInfo {
	int MaxNum = 0, Num = 0; ///< at most, and alive
	int x = 0, y = 0;

	SAVED(MaxNum, Num, x, y)
};

/// A herd: all monsters of one kind that live on a map.
struct RaceInfo {
	int ID = 0;                 ///< row of monster_grow, and of monster_def for its monsters
	int Num = 0;                ///< alive in all teams
	std::string DeadTime = "0"; ///< world second at which it was made or died out
	std::vector<RaceModelInfo> RaceModelList;
	int MapID = 0; ///< looked up when a rule first needs it

	SAVED(ID, Num, DeadTime, RaceModelList)
};
