#pragma once

#include "engine/base/Random.h"

/// Whether something happens that has that chance out of 10000. It takes 2 to happen at all, and 10000 to be certain.
inline bool WinsRoll(double chance) { return chance > Random::Range(1, 10000); }
