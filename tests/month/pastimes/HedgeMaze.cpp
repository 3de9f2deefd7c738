/*
 * Walks to the map of one hedge, opens its maze and solves it, once that map has been passed.
 */
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"

using namespace Finger;

namespace {

constexpr int Hedge = 712003;

bool IsUsed() {
	auto state = MapInfoModule::FindMapWidgetNature(Hedge);
	// No record counts as unused, and so does a count of 1; only from 2 on is the pastime over and
	// its goal reached.
	return state && state->UseTimes > 1;
}

} // namespace

bool HedgeMaze::IsOffered() {
	return !IsUsed() && WorldRecords::IsPassed(CSV::part_respond_event_def::Get(Hedge)->instance_id());
}

bool HedgeMaze::Play(Player &player) {
	// The table entry of the hedge names its map, the same one that IsOffered wants passed.
	if (player.GoTo(CSV::part_respond_event_def::Get(Hedge)->instance_id())) return false;
	Screens::Touch(Hedge);
	Tap("MapWidgetJumpPanel/Button");
	Do("until MazePanel 10");
	Do("maze MazePanel");
	if (See("SmallHintPanel/True")) Tap("SmallHintPanel/True"); // he leaves what lies about
	player.Note("finds the way through the hedge");
	return true;
}

bool HedgeMaze::IsGoalReached() { return IsUsed(); }
