#pragma once

#include "service/Feature.h"

/// Where each museum stands in the raids: its strength and protection, and its points of the week and of the month.
namespace Service::Sides {

/// The columns of `museum_sides`, in which the museum's other files have theirs too.
Json Of(State &state, int64_t user);
bool IsProtected(State &state, int64_t user, int64_t time);
/// How much stronger the museum's guards are than who has beaten them.
double RatioOf(State &state, int64_t defender, int64_t combat);
/// What the rules multiply with for such a ratio.
double MultipleFor(const Json &multiples, double ratio);

/// Adds to `undo` what has really changed: nobody has less than none, and the next week has a list of its own.
/// Gives the change of the list that has changed most.
int AddPoints(State &state, int64_t user, int points, Json &undo);

/// "resourceBaseInfo"
Json BaseInfo(State &state, int64_t user);

} // namespace Service::Sides
