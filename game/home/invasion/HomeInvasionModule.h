#pragma once

#include "game/app/NotYet.h"

/// When monsters come to attack the home, and how far the player is with that.
class HomeInvasionModule {
public:
	/// Hours that a stage of the egg's trial takes.
	static float GetHomeTestWaitTime(int id) { return NotYet(0); }
	/// The most stars reached in a level: 5 at best, 0 for none.
	static int LvMaxStar(int lv);
	/// What the levels that were won add to the exploration of a map, and what all of them would.
	static int GetHomeExploreVaule(int MapID);
	static int GetMapMaxValue(int MapID);

	/// Works out the time to the next invasion again.
	static void ResetInvasionCDTime() { NotYet(); }
	/// Real seconds until the next invasion can begin; below 1 it can.
	static double GetNextInvationTime();
	/// Starts the wait for the next invasion.
	static void InitInvasion() { NotYet(); }
	/// How many of an item the storages of the home hold; 0 when it has none there.
	static int GetStorageLimit(int PType, int PID) { return NotYet(0); }
	/// Ends a running invasion when its time is over, or one side is beaten.
	static void UpdateHomeInvasion() { NotYet(); }
	/// Places the monsters of an invasion that begins; and ends it, with its spoils.
	static void InitMapUnit() { NotYet(); }
	static void InvasionSettle() { NotYet(); }
	/// The number of invasions fought when a building that waits was placed there.
	static int GetOldPlaceTimes(int x, int y, int BuildID) { return NotYet(0); }
	/// Forgets the attributes that were kept for the last invasion.
	static void ClearCache() { NotYet(); }
};
