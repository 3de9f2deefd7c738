#pragma once

#include "service/islands/IslandWaters.h"

/// A player's fights for islands. He has one at a time.
namespace Service::IslandFights {

/// His fight is lost, wherever he has one.
void Abandon(Call &call, IslandWaters &waters);

} // namespace Service::IslandFights
