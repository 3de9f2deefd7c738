#include "engine/ui/Canvas.h"

#include "engine/base/Global.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>

namespace Canvas {

static Global<NodeRef> canvas;

Vec2 ScreenSize() {
	Vec2 size = Video::Size();
	return size.x > 0 && size.y > 0 ? size : Vec2{Width, Height};
}

float Scale() {
	// A window that is higher than usual is measured by its width, so that nothing leaves it at the sides, as long as
	// maps fill it.
	constexpr float Highest = 1200;
	Vec2 screen = ScreenSize();
	float mean = std::sqrt(screen.x / Width * (screen.y / Height));
	return std::min(mean, std::max(screen.x / Width, screen.y / Highest));
}

Vec2 Size() { return ScreenSize() / Scale(); }

NodeRef Node() {
	if (!*canvas) {
		canvas = Scene::Root()->AddChild("Canvas");
		canvas->scale = {ToWorldUnits, ToWorldUnits, 1};
		canvas->size = Size();
	}
	return *canvas;
}

void Frame() { Node()->size = Size(); }

Vec2 FromScreen(Vec2 pixel) { return (pixel - ScreenSize() / 2) / Scale(); }
Vec3 ToWorld(Vec2 pixel) { return FromScreen(pixel) * ToWorldUnits; }
Vec2 ToScreen(Vec3 world) { return Vec2(world) * (Scale() / ToWorldUnits) + ScreenSize() / 2; }

void Draw(Painter &painter) {
	painter.seconds = Clock::Real();
	Vec2 pixels = painter.Size();
	float scale = Scale() / ToWorldUnits * (pixels.x / ScreenSize().x);
	Scene::Draw(painter, {scale, 0, 0, scale, pixels.x / 2, pixels.y / 2});
}

} // namespace Canvas
