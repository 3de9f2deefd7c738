#pragma once

#include "engine/scene/Node.h"

/// For tasks: moves a node from one local position to another within so many seconds of game time.
///
///     co_await Glide(picture, home, home + Vec2{50, 50}, 0.2f);
Task Glide(NodeRef node, Vec2 from, Vec2 to, float seconds);
