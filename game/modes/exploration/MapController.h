#pragma once

#include "game/world/scenes/MapMove.h"

namespace NewMap_2 {

/// The exploration map that a finger moves, and on which a tap sends the hero somewhere.
class MapController : public MapMove {};

}
