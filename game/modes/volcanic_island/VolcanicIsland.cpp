#include "game/modes/volcanic_island/VolcanicIsland.h"

static const VolcanicIsland::VolcanicIsland::Key key("volcanicIsland");
