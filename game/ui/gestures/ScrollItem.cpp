/*
 * Turns a drag of the node into two callbacks: one hears true at its start and false at its end,
 * the other the finger's way since the start. TurnPages is built on Init, so either call replaces
 * the handlers of the other.
 */
#include "game/ui/gestures/ScrollItem.h"

#include "engine/ui/Input.h"

#include <cmath>

COMPONENT_NAME(ScrollItem)

void ScrollItem::Init(std::function<void(bool)> dragStateHandler, std::function<void(Vec3)> dragingHandler,
                      float mistake) {
	this->dragStateHandler = std::move(dragStateHandler);
	this->dragingHandler = std::move(dragingHandler);
	this->mistake = mistake;
}

void ScrollItem::TurnPages(std::function<void(int)> turn) {
	constexpr float LeastSwipe = 60;
	auto dragged = [this, turn = std::move(turn)](bool isHeld) {
		// Taken and zeroed at both ends of a drag, so no old way is left for the next one. A way
		// of -80 gives 1, 80 gives -1, and exactly 60 turns nothing.
		float way = std::exchange(swiped, 0.0f);
		if (!isHeld && std::abs(way) > LeastSwipe) turn(way < 0 ? 1 : -1);
	};
	Init(dragged, [this](Vec3 offset) { swiped = offset.x; });
}

void ScrollItem::DragBegin(const PointerEvent &event) {
	if (!isAbleDrag) {
		Input::PassDrag();
		return;
	}
	isDraging = true;
	downPosition = event.screen;
	if (dragStateHandler) dragStateHandler(true);
}

void ScrollItem::Drag(const PointerEvent &event) {
	Vec2 offset = event.screen - downPosition;
	if (isAbleDrag && isDraging && dragingHandler && offset.Length() > mistake) dragingHandler(offset);
}

void ScrollItem::DragEnd(const PointerEvent &event) {
	if (!isAbleDrag || !isDraging) return;
	isDraging = false;
	downPosition = event.screen;
	if (dragStateHandler) dragStateHandler(false);
}
