#pragma once

#include "game/app/NotYet.h"

/// Buildings that defend the home.
class DefendBuildModule {
public:
	/// What one of that kind is able to do, by attribute.
	static float GetDefendBuildAttrib(int id, int AttribID) { return NotYet(0); }
	/// How many of a kind stand on a map of the home invasion, ruins included.
	static int GetBuildNum(int mapID, int buildID);
};
