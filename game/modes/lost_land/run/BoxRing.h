#pragma once

#include "engine/base/Geometry.h"

#include <vector>

namespace CSV {
class lostland_grid_def;
}

/// The ring of numbered boxes that a map consists of, and the hero's way from box to box. Part of LostLandModule.
class BoxRing {
public:
	/// All boxes of the present map that have a row, in the order of the way.
	static std::vector<const CSV::lostland_grid_def *> Boxes();
	/// From 0 to 4: what it was raised to, or what it begins with.
	static int GetBoxLv(int BoxID);
	/// Stops there in this exploration.
	static int GetBoxHappenTimes(int BoxID);
	/// Whether it has still to be unlocked.
	static bool IsLocked(const CSV::lostland_grid_def &box);
	/// Unlocks it for good, and raises it by a level. The map marks it as new until it was looked at.
	static void UnLockBox(int BoxID);
	static void RaiseBox(int BoxID);

	/// Chooses how far the next round leads. Boxes that are shut do not count as steps; when all are, the hero stays.
	static void GetNextBoxID();
	/// The points over which the present round leads, the centres of its first and its last box included.
	static std::vector<Vec2> GetWayPoint();

	/// Works out how fast the hero walks, in points of the way, so that he arrives with the round.
	static void ResetMoveSpeed();
	/// Lets the round be so many seconds old.
	static void ResetMoveState(double time);
	/// Moves the hero to where he is by now.
	static void ResetMovePosition();
};
