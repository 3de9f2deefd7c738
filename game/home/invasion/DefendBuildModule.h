#pragma once

/// Buildings that defend the home.
class DefendBuildModule {
public:
	/// What one of that kind is able to do, by attribute.
	static float GetDefendBuildAttrib(int BuildID, int AttribID);
	/// The part of that which comes from the home's grade.
	static float GetHomeAdvanceAttrib(int BuildID, int AttribID);
	/// What skills and artifacts add to the reach of its blast.
	static float GetExplosionRangeAdd(int buildID);
	/// How many of a kind stand on a map of the home invasion, ruins included.
	static int GetBuildNum(int mapID, int buildID);
};
