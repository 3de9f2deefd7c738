#pragma once

#include "engine/base/Texts.h"

/// What HttpRequest::purpose is for reports that the player can give up.
namespace Purposes {

inline std::string IslandFight(int island, int64_t date) { return Format("island fight {0} {1}", island, date); }
inline std::string IslandTiles(int island, int time) { return Format("island tiles {0} {1}", island, time); }

} // namespace Purposes
