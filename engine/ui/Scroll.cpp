/*
 * Moves the content inside its window by finger, wheel and remaining speed. Where it stands is
 * measured anew by Moved and Excess, and MoveTo is what changes it, within the bounds. A drag sets
 * `held` and `speed`; LateFrame lets the speed run out, moves on, shows the bar and tells `moved`
 * when the position is another than in the last frame, whatever changed it.
 */
#include "engine/ui/Scroll.h"

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

#include <cmath>

namespace {

constexpr float WheelStep = 90, KeptSpeed = 0.05f; ///< KeptSpeed: the part that is left of the speed after a second
constexpr float KeptAtRest = 1e-15f;               ///< the same while the finger holds it still
constexpr float TooFast = 600;                     ///< canvas units a second

Vec2 Scaled(const Node &node) { return node.Size() * Vec2{std::abs(node.scale.x), std::abs(node.scale.y)}; }

} // namespace

NodeRef Scroll::Content() const { return node->Child("Viewport/Content"); }

Vec2 Scroll::Excess() const {
	NodeRef content = Content();
	if (!content) return {};
	Vec2 excess = Scaled(*content) - content->Parent()->Size();
	return {std::max(excess.x, 0.0f), std::max(excess.y, 0.0f)};
}

// Upwards is positive for nodes, yet this counts down from the top: content 300 high in a window
// of 100, its lower edge at -150, is moved by -150 + 300 - 100 = 50.
Vec2 Scroll::Moved() const {
	NodeRef content = Content();
	if (!content) return {};
	NodeRef window = content->Parent();
	Vec2 size = Scaled(*content),
	     corner = Vec2(content->LocalPos()) + window->pivot * window->Size() - content->pivot * size;
	return {-corner.x, corner.y + size.y - window->Size().y};
}

void Scroll::MoveTo(Vec2 target) {
	NodeRef content = Content();
	if (!content) return;
	Vec2 excess = Excess(), now = Moved(), way;
	// Seeing more of the right side means shifting the content left, hence the opposite signs of x
	// and y.
	if (sideways) way.x = now.x - std::clamp(target.x, 0.0f, excess.x);
	if (upright) way.y = std::clamp(target.y, 0.0f, excess.y) - now.y;
	if (way != Vec2()) content->offset += way;
}

// With an excess of 200, moved by 50, y is 1 - 50 / 200 = 0.75; SetPosition turns that back into
// 50.
Vec2 Scroll::Position() const {
	Vec2 excess = Excess(), now = Moved();
	return {excess.x > 0 ? std::clamp(now.x / excess.x, 0.0f, 1.0f) : 0,
	        excess.y > 0 ? 1 - std::clamp(now.y / excess.y, 0.0f, 1.0f) : 1};
}

void Scroll::SetPosition(Vec2 position) {
	Vec2 excess = Excess();
	speed = {};
	MoveTo({excess.x * position.x, excess.y * (1 - position.y)});
	pace = 0;
}

void Scroll::LateFrame() {
	float seconds = Clock::RealStep();
	if (Input::Held() && !held) speed = {};
	bool isStill = held && Position() == lastPosition;
	// The power makes the loss independent of the frame rate: half a second leaves about 0.22 of
	// the speed. A finger that rests before it lets go thus throws nothing far.
	if ((!held || isStill) && seconds > 0) speed = speed * std::pow(isStill ? KeptAtRest : KeptSpeed, seconds);
	if (speed.Length() < 5) speed = {};
	// Also without speed: what was removed may have left the content too far down.
	Vec2 before = Moved();
	MoveTo(before + (held ? Vec2() : speed * seconds));
	// Taken from the way really made, so it is 0 at the end of the list, where MoveTo stops the
	// content while speed remains.
	pace = held || speed == Vec2() || seconds <= 0 ? 0 : (Moved() - before).Length() / seconds;
	ShowBar();
	Vec2 position = Position();
	if (position == lastPosition) return;
	lastPosition = position;
	moved(position);
}

bool Scroll::RunsFast() const { return pace > TooFast; }

/// Only for lists: what also moves sideways has sliders of its own, or none.
void Scroll::ShowBar() {
	NodeRef bar = node->Child("Bar"), content = Content();
	if (!bar || !content || !upright || sideways) return;
	float all = Scaled(*content).y, seen = content->Parent()->Size().y, from = Moved().y;
	bar->Show(all > seen + 1);
	NodeRef handle = bar->Child("Handle");
	if (!handle || all <= 0) return;
	// Content 300, window 100, moved by 50: the handle reaches from 0.5 to 0.83 of the bar.
	handle->anchorMax.y = 1 - from / all;
	handle->anchorMin.y = 1 - (from + seen) / all;
}

void Scroll::Hidden() {
	held = false;
	speed = {};
	pace = 0;
}

void Scroll::DragBegin(const PointerEvent &event) {
	Vec2 way = event.screen - event.pressed, excess = Excess();
	bool across = std::abs(way.x) > std::abs(way.y);
	// The longer direction decides, upright when both are equal. A passed drag leaves `held`
	// false, so Drag ignores it.
	if (!free || (across ? !sideways || excess.x <= 0 : !upright || excess.y <= 0)) {
		Input::PassDrag();
		return;
	}
	held = true;
	speed = {};
}

void Scroll::Drag(const PointerEvent &event) {
	NodeRef content = Content();
	if (!held || !free || !content) return;
	// Both points go through the same matrices, so their difference is in the window's own units,
	// whatever its scale.
	Matrix toWindow = content->Parent()->ToWorld().Inverse();
	Vec2 way =
	    toWindow.Apply(Canvas::ToWorld(event.screen)) - toWindow.Apply(Canvas::ToWorld(event.screen - event.delta));
	way.x = -way.x;
	MoveTo(Moved() + way);
	float seconds = Clock::RealStep();
	// Blending evens out jerky steps: at a steady 1000 the speed goes 0, 400, 640.
	if (seconds > 0) speed = Lerp(speed, way / seconds, 0.4f);
}

void Scroll::DragEnd(const PointerEvent &) { held = false; }

bool Scroll::Covers(Vec2 point) { return node->Box().Contains(point); }

/// A row that moves sideways, such as that of an entry's prizes, leaves the wheel to the list in which it stands.
void Scroll::Wheel(const PointerEvent &event) {
	if (!free) return;
	float way = -event.wheel * WheelStep;
	if (upright) return MoveTo(Moved() + Vec2{0, way});
	// The nearest upright list with something left to show takes the wheel; without one the row
	// moves itself.
	for (NodeRef up = node->Parent(); up; up = up->Parent())
		if (auto list = up->Get<Scroll>(); list && list->upright && list->Excess().y > 0) return list->Wheel(event);
	MoveTo(Moved() + Vec2{way, 0});
}
