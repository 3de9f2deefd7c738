#pragma once

#include "engine/scene/Node.h"

class Painter;

/// The node "Canvas" that carries the whole interface, centred on the scene's origin. It is about 1024 × 768 units
/// large, wider or higher where the screen is; 100 of its units are one unit of the scene.
namespace Canvas {

constexpr float ToWorldUnits = 0.01f, Width = 1024, Height = 768;

NodeRef Node();
Vec2 ScreenSize(); ///< pixels
Vec2 Size();       ///< canvas units
/// Pixels to one canvas unit: the mean of what width and height of the screen ask for, as of two factors.
float Scale();

Vec2 FromScreen(Vec2 pixel); ///< to canvas units around the canvas's middle
Vec2 ToScreen(Vec3 world);
Vec3 ToWorld(Vec2 pixel);

/// Follows the screen's size. Called by the engine as soon as that has changed, so that whoever places something by
/// Size() finds its parents as large as that.
void Frame();
/// Draws the whole scene as the screen shows it.
void Draw(Painter &painter);

} // namespace Canvas
