/*
 * Finds what can be tapped: Tappable keeps the active controls on the canvas for which FreeSpot
 * finds a point that nothing else covers.
 */
#include "tests/soak/Fingers.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Input.h"

std::optional<Vec2> Fingers::FreeSpot(const Node &control) {
	Rect screen = {0, 0, Canvas::ScreenSize().x, Canvas::ScreenSize().y}, box = control.Box();
	// The edge points lie 2% inside the box: with a width of 200, at 4 and 196.
	for (Vec2 share : {Vec2{0.5f, 0.5f}, {0.5f, 0.02f}, {0.5f, 0.98f}, {0.02f, 0.5f}, {0.98f, 0.5f}}) {
		Vec2 spot = Canvas::ToScreen(control.ToWorld().Apply({box.x + box.w * share.x, box.y + box.h * share.y}));
		NodeRef top = screen.Contains(spot) ? Input::HitTop(spot) : NodeRef();
		if (top && top->Inside(control)) return spot;
	}
	return {};
}

std::vector<NodeRef> Fingers::Tappable() {
	std::vector<NodeRef> within;
	for (auto &control : Canvas::Node()->All<Control>())
		if (control->Active() && FreeSpot(*control->node)) within.push_back(control->node);
	return within;
}
