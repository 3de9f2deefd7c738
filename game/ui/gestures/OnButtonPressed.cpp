/*
 * Turns presses, releases and the time between them into one state, which the owner fetches with
 * Getstate.
 */
#include "game/ui/gestures/OnButtonPressed.h"

#include "engine/scene/Clock.h"
#include "game/ui/gestures/TapRange.h"

COMPONENT_NAME(OnButtonPressed)

OnButtonPressed::State OnButtonPressed::Getstate() {
	State now = state;
	// A long press stays readable, while the other states are used up by asking.
	if (state != LongPressed) state = None;
	return now;
}

void OnButtonPressed::PointerDown(const PointerEvent &) {
	isDown = true;
	lastIsDownTime = Clock::Game();
	state = None;
	ButtonDownEvent();
	ButtonDownObjEvent(node);
}

void OnButtonPressed::PointerUp(const PointerEvent &event) {
	isDown = false;
	// A release after a long press is no click: it leaves None, or Moved when it counts as no tap.
	if (IsNoTap(event))
		state = Moved;
	else if (state == None)
		state = Clicked;
	else if (state == LongPressed)
		state = None;
}

void OnButtonPressed::Frame() {
	if (!isDown || !knowsLongPress || Clock::Game() - lastIsDownTime <= LongPress) return;
	state = LongPressed;
	// Starts the time again, so a held button is set to LongPressed anew after each further
	// interval.
	lastIsDownTime = Clock::Game();
}
