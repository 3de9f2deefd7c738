#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <string>

/// What decides something is drawn here; what is only seen or heard draws from Whim. Safe from any thread. Bounds may
/// come in either order.
namespace Random {

/// A whole number from `low` on and below `high`; `low` when they are equal.
int Range(int low, int high);
float Range(float low, float high);
/// A new random identifier, such as "3f2c…-…-4…-…-…".
std::string Uuid4();
/// Makes everything that follows repeatable.
void Seed(uint64_t seed);

} // namespace Random
