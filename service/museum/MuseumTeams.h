#pragma once

#include "service/Feature.h"

/// With whom a player raids museums together.
namespace Service::MuseumTeams {

struct Team {
	int64_t mate = 0; ///< 0 for none
	int percent = 0;  ///< of the goods, for the one who leads
	int64_t since = 0;
	bool leads = false; ///< the player does
};
/// As it is by now: whoever waits is found, and what its leader did without the player is written down.
Team Of(State &state, int64_t user);
/// As it was at that moment, which may lie before the end of its time: a raid can take longer than is left of that.
Team At(State &state, int64_t user, int64_t time);
/// "teamInfo"
Json Describe(State &state, int64_t user);

} // namespace Service::MuseumTeams
