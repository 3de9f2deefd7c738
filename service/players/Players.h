#pragma once

#include "service/Feature.h"

/// The areas, an account's player in each, and the login that brings him his data.
namespace Service::Players {

/// On the connector: lets in who shows the ticket of his registration, and notes him in the call. One who has played
/// here before gets his login data; the others with Create.
Json Enter(Call &call);
Json Create(Call &call);

/// From here on: ids below belong to the rivals (Rivals.h).
inline constexpr int64_t FirstUser = 1000001;

/// As lists and opponents tell it. One who has chosen none is called by his number.
std::string NameOf(State &state, int64_t user);
/// For what a game notes: it may be read in another language later.
std::string NameInAllLanguages(State &state, int64_t user);

/// The area in which a player plays, and a rival too.
int AreaOf(State &state, int64_t user);

/// The player who logged in last, whom the commands of plays mean; 0 before the first login.
int64_t Last(State &state);
inline constexpr const char *NobodyYet = "nobody has logged in yet";

} // namespace Service::Players
