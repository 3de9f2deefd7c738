#include "game/ui/gestures/Rocker.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(Rocker)

void Rocker::Frame() { node->At("Rocker")->SetLocalPos(direction * sensitivity); }

void Rocker::DragBegin(const PointerEvent &event) {
	beginDragPosition = Canvas::FromScreen(event.screen);
	begins();
}

void Rocker::Drag(const PointerEvent &event) {
	// The place is asked for each time: screens move their joystick, and windows change their size.
	Vec2 finger = Canvas::FromScreen(event.screen), way = (finger - beginDragPosition) / sensitivity;
	endOffset = finger - node->WorldPos() / Canvas::ToWorldUnits;
	bool isNear = std::abs(way.x) <= ignoringValues && std::abs(way.y) <= ignoringValues;
	direction = isNear ? Vec2() : endOffset / std::max(sensitivity, endOffset.Length());
}
