#pragma once

#include "engine/base/Geometry.h"

#include <string>

/// The hero's walk over the world map, in a straight line from the place where he stood to his destination. At each
/// quarter of the way something may befall him; what the way costs is taken when he arrives.
class Journey {
public:
	/// Sets out for a scene, or enters it through the fade if he stands there.
	static void GoTo(int scene);
	/// Whether he stands there, be it after a visit to a cave or a garden that lies on the same spot.
	static bool IsAt(int scene);
	/// How far a scene is from where he stands, with its unit.
	static std::string DistanceText(int scene);

	struct Step {
		int eventID = 0; ///< what has befallen him; 0 for nothing
		bool hasArrived = false;
	};
	/// Walks for so many seconds, if he is on his way.
	static Step Walk(float seconds, bool meetsEvents);

	static Vec2 Position();
	/// Out there nobody waits beside the road, and no steps are heard.
	static bool IsAtSea();
	/// How much of the way lies behind him, from 0 to 1.
	static float Share();
	/// Puts him where he belongs: at his place, or on the line between two. Saves may say otherwise.
	static void MendPosition();
};
