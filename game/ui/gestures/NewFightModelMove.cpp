/*
 * Reports the finger's place in the scene in every frame; on release the listeners hear the last
 * move before the end.
 */
#include "game/ui/gestures/NewFightModelMove.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(NewFightModelMove)

void NewFightModelMove::ClearEvent() {
	DragMoveEvent.Clear();
	DragEndEvent.Clear();
}

void NewFightModelMove::Frame() {
	Vec3 finger = Canvas::ToWorld(Input::Pointer());
	DragMoveEvent(node, finger);
	if (Input::Up()) DragEndEvent(node, finger);
}
