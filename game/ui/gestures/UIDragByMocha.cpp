/*
 * Moves the node with the finger, tells the owner where the drag began and where it ended, and
 * then removes the node.
 */
#include "game/ui/gestures/UIDragByMocha.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(UIDragByMocha)

void UIDragByMocha::Init(BeginDrag beginDragCallback, EndDrag endDragCallback, NodeRef parent) {
	this->beginDragCallback = std::move(beginDragCallback);
	this->endDragCallback = std::move(endDragCallback);
	this->parent = parent;
}

void UIDragByMocha::DragBegin(const PointerEvent &event) {
	m_offset = m_isPrecision ? node->WorldPos() - Canvas::ToWorld(event.screen) : Vec3();
	Drag(event);
	// Read before MoveTo below, which makes the drag layer the parent in place of the slot.
	NodeRef slot = node->Parent(), list = slot->Parent();
	if (beginDragCallback) beginDragCallback(list && list->name == "Content" ? 1 : 2, ToInt(slot->name));
	if (parent) node->MoveTo(parent, true);
}

void UIDragByMocha::Drag(const PointerEvent &event) { node->SetWorldPos(Canvas::ToWorld(event.screen) + m_offset); }

void UIDragByMocha::DragEnd(const PointerEvent &event) {
	Drag(event);
	// Relative to the layer into which DragBegin moved the node, or still to the slot if Init was
	// given no layer.
	if (endDragCallback) endDragCallback(node->LocalPos());
	node->Remove();
}
