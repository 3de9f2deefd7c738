#pragma once

#include "engine/scene/Node.h"

/// A line of light between two places of the world map: a picture with its pivot at its left end, filled from there.
namespace Beam {

/// Turns and stretches it so that it reaches from its own place, `from` on the map, to another.
void Aim(Node &beam, Vec2 from, Vec2 to);
/// Gives whether it is full then.
bool Grow(Node &beam, float more);

} // namespace Beam
