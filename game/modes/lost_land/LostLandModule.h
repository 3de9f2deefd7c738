#pragma once

#include "game/app/NotYet.h"

/// The rules of the Lost Land.
class LostLandModule {
public:
	/// Whether the time of the exploration that is on has run out.
	static bool IsFinishExplor() { return NotYet(false); }
	/// Whether a boss of the present map is still to be beaten.
	static bool IsHaveBoss() { return NotYet(false); }
	/// What the altars of the present map add to a hero's attribute.
	static float GetAltarAdd(int AttribID) { return NotYet(0); }
	/// Whether artifacts can carry a share of that out of the Lost Land.
	static bool ArtifactIsCanEffect(int AttribID) { return NotYet(false); }
	/// How much resource value the explorer can carry on the present map.
	static int GetResourceValueLimit();
	/// How many bosses of a map have been beaten.
	static int GetLostLandChallengeLv(int MapID) { return NotYet(0); }
	/// Settles what an exploration that is on has come to by now.
	static void ConclusionExploreReward() { NotYet(); }
	/// Takes an event that is over out of the list of those that wait.
	static void DeleteEvent(int index) { NotYet(); }
};
