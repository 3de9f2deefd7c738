#pragma once

#include "engine/base/Geometry.h"

/// Chance for what is only seen or heard: gulls, a trembling screen, the words for a blow. Its source is its own, so
/// nothing that the rules draw depends on what was to be seen and heard before. Random::Seed makes it repeatable too.
namespace Whim {

/// A whole number from `low` on and below `high`; `low` when they are equal.
int Range(int low, int high);
float Range(float low, float high);
/// A point in the circle of radius 1.
Vec2 InDisc();

} // namespace Whim
