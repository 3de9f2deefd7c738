#pragma once

#include "engine/base/Global.h"
#include "engine/base/Random.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/PlayerData.h"
#include "tables/lostland_map_def.h"

/// What the present game keeps of the Lost Land.
inline LostLandInfo &Land() { return *PlayerData::Me->ThisLostLandInfo; }
/// The map for which the player packs, until he sets out or stays at home after all; 0 while he does not. The altar of
/// the last exploration goes on counting meanwhile, also for who ends the game there.
extern Global<int> packsFor;
/// The map that is explored, or for which he packs; null when there is none.
inline const CSV::lostland_map_def *Map() { return CSV::lostland_map_def::Find(*packsFor ? *packsFor : Land().MapID); }
/// Whether a chance comes true, of ten thousand.
inline bool Hits(float chance) { return chance > float(Random::Range(0, 10000)); }
