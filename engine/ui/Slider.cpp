/*
 * Turns a press or drag along its area into a value between two bounds and moves fill and knob to
 * match. Follow finds the value, Set tells `changed` if it differs after rounding and clamping.
 * Inside a Scroll a press waits for Click.
 */
#include "engine/ui/Slider.h"

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scroll.h"

#include <cmath>

// Brings a value from the layout into its bounds, telling nobody.
void Slider::Created() { SetQuiet(value); }

void Slider::SetQuiet(float next) {
	if (whole) next = std::round(next);
	// std::clamp needs ordered bounds; min and max allow a slider whose `low` is the greater one.
	value = std::clamp(next, std::min(low, high), std::max(low, high));
	ShowValue();
}

void Slider::Set(float next) {
	float before = value;
	SetQuiet(next);
	if (value != before) changed(value);
}

void Slider::ShowValue() {
	float part = high == low ? 0 : (value - low) / (high - low);
	if (auto fill = node->Child("Fill Area/Fill")) fill->anchorMax.x = part;
	if (auto handle = node->Child("Handle Slide Area/Handle")) handle->anchorMin.x = handle->anchorMax.x = part;
}

void Slider::Follow(const PointerEvent &event) {
	if (!usable) return;
	NodeRef area = node->Child("Handle Slide Area");
	if (!area) area = node;
	Rect box = area->Box();
	if (box.w <= 0) return;
	Vec2 point = area->ToWorld().Inverse().Apply(Canvas::ToWorld(event.screen));
	// With bounds 10 and 20, a point 50 into a box 200 wide gives 12.5.
	Set(low + (high - low) * std::clamp((point.x - box.x) / box.w, 0.0f, 1.0f));
}

bool Slider::IsInList() const {
	for (NodeRef up = node->Parent(); up; up = up->Parent())
		if (up->Get<Scroll>()) return true;
	return false;
}

void Slider::PointerDown(const PointerEvent &event) {
	Control::PointerDown(event);
	if (!IsInList()) Follow(event); // there it may be the beginning of a swipe
}

void Slider::Click(const PointerEvent &event) {
	if (IsInList()) Follow(event);
}

void Slider::DragBegin(const PointerEvent &event) {
	Vec2 way = event.screen - event.pressed;
	if (IsInList() && std::abs(way.y) > std::abs(way.x)) Input::PassDrag();
}

void Slider::Drag(const PointerEvent &event) { Follow(event); }
