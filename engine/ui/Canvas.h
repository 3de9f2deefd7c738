#pragma once

#include "engine/scene/Node.h"

/// The node "Canvas" that carries the whole interface, centred on the scene's origin. It is about 1024 × 768 units
/// large, wider or higher where the screen is; 100 of its units are one unit of the scene.
namespace Canvas {

constexpr float ToWorldUnits = 0.01f;

NodeRef Node();
Vec2 ScreenSize(); ///< pixels
Vec2 Size();       ///< canvas units
/// Pixels to one canvas unit. The game sets it by its own rule when the screen changes.
float Scale();
void SetScale(float pixelsPerUnit);

Vec2 FromScreen(Vec2 pixel); ///< to canvas units around the canvas's middle
Vec2 ToScreen(Vec3 world);
Vec3 ToWorld(Vec2 pixel);

/// Draws the whole scene as the screen shows it.
void Draw(Painter &painter);

} // namespace Canvas
