#pragma once

#include "game/units/RaceInfo.h"

class Node;

/// What a marker on a map stands for: the herd of an event, and one of its teams.
struct HerdTeam {
	int EventID = 0, MonsterID = 0, index = 0;

	/// From the names of the markers: a herd's is "event_monster", and a team's under it its number.
	static HerdTeam OfHerdMarker(const Node &marker);
	static HerdTeam OfTeamMarker(const Node &marker);

	/// Null for what the game has not got. A herd that comes back is a new record, so ask each time.
	RaceInfo *Herd() const;
	RaceModelInfo *Team() const;
};
