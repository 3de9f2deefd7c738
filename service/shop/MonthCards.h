#pragma once

#include "service/Feature.h"

/// The month card, which some modes reward as well.
namespace Service::MonthCards {

/// Whether the player's card runs today.
bool Runs(State &state, int64_t user);

} // namespace Service::MonthCards
