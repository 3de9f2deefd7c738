#pragma once

#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/PlayerData.h"

/// What the present game keeps of the Lost Land.
inline LostLandInfo &Land() { return *PlayerData::Me->ThisLostLandInfo; }
