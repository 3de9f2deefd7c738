/*
 * Places its node at the finger while dragging is allowed, and otherwise passes the drag on.
 */
#include "game/ui/pictures/ImageDrag.h"

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(ImageDrag)

void ImageDrag::DragBegin(const PointerEvent &event) {
	if (!m_isDrag) {
		Input::PassDrag();
		return;
	}
	// Measured from where the finger went down, so the node also makes up the way that it went
	// before the drag began.
	m_offset = m_isPrecision ? node->WorldPos() - Canvas::ToWorld(event.pressed) : Vec3();
	Drag(event);
}

void ImageDrag::Drag(const PointerEvent &event) {
	if (m_isDrag) node->SetWorldPos(Canvas::ToWorld(event.screen) + m_offset);
}
