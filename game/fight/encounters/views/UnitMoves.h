#pragma once

#include "engine/scene/Node.h"

#include <string>

/// How the pictures of a fight move. All of it waits while the game or the world's clock stands still.
namespace UnitMoves {

constexpr float RunSpeed = 900, LungeSpeed = 200; ///< units a second

/// Seconds that this frame counts for.
float Step();

Task Glide(NodeRef picture, Vec2 to, float speed);
Task ThereAndBack(NodeRef picture, Vec2 way, float speed);
/// To that opacity, by so much a second.
Task Fade(NodeRef picture, float to, float speed);
Task Blink(NodeRef picture, int times, float speed);

/// A copy of the template beside the picture, called "Damage", rises from that place of the picture.
void FloatText(NodeRef picture, const std::string &text, Vec2 place);

} // namespace UnitMoves
