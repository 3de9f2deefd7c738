#pragma once

#include "engine/base/Geometry.h"

/// The colour of an item's icon: a grown pet has that of its awakening, all else is left white.
Color ItemTint(int type, int id);
