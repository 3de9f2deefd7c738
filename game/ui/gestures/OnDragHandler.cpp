/*
 * Passes a drag on to three callbacks, each of which may be empty. A drag is reported only while
 * isAbleDrag is open and after its beginning was accepted here.
 */
#include "game/ui/gestures/OnDragHandler.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(OnDragHandler)

void OnDragHandler::Init(BeginDrag beginDrag, Moved drag, Moved endDrag) {
	this->beginDrag = std::move(beginDrag);
	this->drag = std::move(drag);
	this->endDrag = std::move(endDrag);
	// A drag that is under way ends here without a call to endDrag.
	isAbleDrag = isDraging = false;
}

void OnDragHandler::DragBegin(const PointerEvent &) {
	if (!isAbleDrag) {
		Input::PassDrag();
		return;
	}
	isDraging = true;
	if (beginDrag) beginDrag(node);
}

void OnDragHandler::Drag(const PointerEvent &event) {
	if (isAbleDrag && isDraging && drag) drag(node, Canvas::ToWorld(event.screen));
}

void OnDragHandler::DragEnd(const PointerEvent &event) {
	if (!isAbleDrag || !isDraging) return;
	// Cleared before the call, so the owner already finds the drag over in its callback.
	isDraging = false;
	if (endDrag) endDrag(node, Canvas::ToWorld(event.screen));
}
