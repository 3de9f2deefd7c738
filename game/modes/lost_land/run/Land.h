#pragma once

#include "engine/base/Random.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/PlayerData.h"
#include "tables/lostland_map_def.h"

/// What the present game keeps of the Lost Land.
inline LostLandInfo &Land() { return *PlayerData::Me->ThisLostLandInfo; }
/// The map that is explored; null when there is none.
inline const CSV::lostland_map_def *Map() { return CSV::lostland_map_def::Find(Land().MapID); }
/// Whether a chance comes true, of ten thousand.
inline bool Hits(float chance) { return chance > float(Random::Range(0, 10000)); }
