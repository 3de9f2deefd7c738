#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Input.h"

/// Lets a panel listen to what a finger does to one of its nodes: `At("Button")->Add<EventTrigger>()->down.Add(…)`.
/// The node then keeps these events to itself.
class EventTrigger : public Component {
public:
	Signal<const PointerEvent &> enter, exit, down, up, click;

	void PointerEnter(const PointerEvent &event) override { enter(event); }
	void PointerExit(const PointerEvent &event) override { exit(event); }
	void PointerDown(const PointerEvent &event) override { down(event); }
	void PointerUp(const PointerEvent &event) override { up(event); }
	void Click(const PointerEvent &event) override { click(event); }
};
