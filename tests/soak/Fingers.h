#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <vector>

/// What a finger can reach on the screen.
namespace Fingers {

/// Its middle, or else its edge: many a dialog is closed beside it.
std::optional<Vec2> FreeSpot(const Node &control);
std::vector<NodeRef> Tappable();

} // namespace Fingers
