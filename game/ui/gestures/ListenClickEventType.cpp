#include "game/ui/gestures/ListenClickEventType.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/ui/gestures/TapRange.h"

COMPONENT_NAME(ListenClickEventType)

/// Once it has, it stays a drag, also when the object is brought back.
bool ListenClickEventType::HasMoved() {
	hasMoved = hasMoved || ClickOBJEvent.Empty() || IsNoTap(lastMousePosition);
	return hasMoved;
}

void ListenClickEventType::PointerDown(const PointerEvent &) {
	ClickDownEvent();
	if (!DoubleClickEvent.Empty() && lastIsDownTime != 0 && Clock::Game() <= lastIsDownTime + delay) {
		ClickTimes++;
		return;
	}
	isDown = true;
	lastIsDownTime = Clock::Game();
	state = None;
	ClickTimes = 1;
	hasMoved = false;
	if (!ClickOBJEvent.Empty()) lastMousePosition = Input::Pointer();
}

void ListenClickEventType::PointerUp(const PointerEvent &event) {
	ClickUpEvent();
	isDown = false;
	hasMoved = hasMoved || IsNoTap(event);
	if (!HasMoved()) return;
	state = Moved;
	DragEndEvent(node, Canvas::ToWorld(Input::Pointer()));
}

void ListenClickEventType::PointerExit(const PointerEvent &event) {
	ExitEvent();
	// A finger that slides over its edge may be a tap or a swipe: that shows when it is lifted.
	bool slides = state != LongPressed && event.screen != event.pressed;
	if (!slides && !HasMoved()) isDown = false;
}

void ListenClickEventType::FrameWhileDown() {
	if (!DragMoveEvent.Empty() && HasMoved()) {
		DragMoveEvent(node, Canvas::ToWorld(Input::Pointer()));
	} else if (Clock::Game() - lastIsDownTime > LongPress) {
		state = LongPressed;
		lastIsDownTime = Clock::Game();
		LongClickOBJEvent(node);
	}
}

void ListenClickEventType::Frame() {
	if (isDown) {
		FrameWhileDown();
	} else if (state != None) {
		return;
	} else if (lastIsDownTime == 0 || !DoubleClickEvent.Empty()) {
		// Only now it is sure that no second tap follows.
		if (ClickTimes < 1 || Clock::Game() - lastIsDownTime <= delay) return;
		bool twice = ClickTimes > 1;
		ClickTimes = 0;
		state = twice ? DoubleClicked : Clicked;
		(twice ? DoubleClickEvent : ClickOBJEvent)(node);
	} else {
		state = Clicked;
		lastIsDownTime = 0;
		ClickOBJEvent(node);
	}
}

void ListenClickEventType::Hidden() {
	state = None;
	isDown = false;
	lastIsDownTime = 0;
	ClickTimes = 0;
	hasMoved = false;
	lastMousePosition = {};
}
