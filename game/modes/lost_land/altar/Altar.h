#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class lostland_altar;
class lostland_altar_def;
}

/// The altar of the Lost Land. Offerings raise its level, each level brings points, and the player puts these into his
/// attributes. Every tenth level is a wall that takes a purge. Part of LostLandModule.
class Altar {
public:
	/// The row with its rules, and the one that tells how it is unlocked on the present map.
	static const CSV::lostland_altar_def *AltarRules();
	static const CSV::lostland_altar_def *AltarHere();
	static bool AltarIsUnlocked();

	static int GetAltarLvUpExp(int level);
	static int GetAltarLvLimit();
	static bool AltarIsAtTop();
	/// It goes no further without a purge.
	static bool AltarIsAtWall();
	static int NextWall(); ///< the level at which it rises no further without a purge
	/// What one of an item is worth as an offering; 0 for what it does not take.
	static int OfferingExp(int type, int id);
	/// Offers as much of it as the player has, up to that count.
	static void AddAltarExp(int type, int id, int count);
	/// Tells how far offerings or a purge have raised it from that level.
	static void TellRise(int before);

	/// What the present wall asks for, and what it costs to take the points back. Each is paid and done in one call:
	/// false, and nothing changed, when something is missing.
	static Costs PurgePrice();
	static bool Purging();
	/// How much of an item all the walls that still stand will ask for.
	static int NeededForWalls(int type, int id);
	static Costs ResetPrice();
	static bool HasSpentPoints(); ///< otherwise there is nothing to take back
	static bool ResetAltarPoint();
	static Costs UnlockPrice();
	static bool UnlockAltar();

	/// Puts a point into an attribute; false without one.
	static bool SpendPoint(int AttribID);
	/// What the altar adds to a hero's attribute on the present map, and what a point of it adds.
	static float GetAltarAdd(int AttribID);
	static int GetAltarAttributePara(int AttribID);
	/// Whether artifacts can carry a share of that out of the Lost Land.
	static bool ArtifactIsCanEffect(int AttribID);
	/// Whether the altar's button has a red dot.
	static bool AltarIsShowRedPoint();

private:
	static void AltarLvUp();
	static void SpendExp();
};
