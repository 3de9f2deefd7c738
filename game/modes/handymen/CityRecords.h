#pragma once

#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"

/// What the present game keeps of the city's research, and of the pit.
inline TechnologySystem &Technology() { return *GameInfoData::Me->technologySystem; }
inline MiningSystem &Mining() { return *GameInfoData::Me->miningSystem; }
