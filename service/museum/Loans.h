#pragma once

#include "service/Feature.h"

/// Exhibits that raiders have borrowed. They pay who has them, minute by minute, and come back by themselves.
namespace Service::Loans {

/// "stolenInfo": what others have of his.
Json Stolen(State &state, int64_t owner);
/// "spoilsInfo": what he has of others, and for how many minutes it has not been paid yet.
Json Spoils(State &state, int64_t thief);
/// One of the exhibits that are there, by chance. False when there is none, or he has no room for it.
bool Borrow(State &state, int64_t owner, int64_t thief, int stars, int64_t time);

} // namespace Service::Loans
