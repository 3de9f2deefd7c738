/*
 * Has him open the map screen from his yard once, look at it and come back, after which it is no
 * longer offered.
 */
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

static bool hasBeenThere = false;

bool OtherIsland::IsOffered() { return !hasBeenThere; }

bool OtherIsland::Play(Player &player) {
	// When this ends the visit, hasBeenThere is still false, so the outing will be offered again.
	if (player.GoTo(MapIds::Home)) return false;
	Tap("HomeFunctionPanel/Image/RemakeMap");
	Do("until RemakeMapPanel 20");
	Pass(3);
	Do("back");
	Do("until HomeFunctionPanel 20");
	player.Note("has looked through the gate in the yard");
	hasBeenThere = true;
	return true;
}

bool OtherIsland::IsGoalReached() { return hasBeenThere; }
