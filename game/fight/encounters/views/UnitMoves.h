#pragma once

#include "engine/scene/Node.h"

#include <string>

/// How the pictures of a fight move. All of it waits while the game stands still, or a screen above stops the
/// world's clock.
namespace UnitMoves {

constexpr float RunSpeed = 900, LungeSpeed = 200; ///< units a second

/// Seconds that this frame counts for. Only screens above the picture's own can hold it up.
float Step(const NodeRef &picture);

Task Glide(NodeRef picture, Vec2 to, float speed);
Task ThereAndBack(NodeRef picture, Vec2 way, float speed);
/// To that opacity, by so much a second.
Task Fade(NodeRef picture, float to, float speed);
Task Blink(NodeRef picture, int times, float speed);

/// A copy of the template beside the picture, called "Damage", rises from that place of the picture, or from as near to
/// it as the scene has room for the words.
void FloatText(NodeRef picture, const std::string &text, Vec2 place);

} // namespace UnitMoves
