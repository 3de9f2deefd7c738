/*
 * Drags a copy of the node in place of the node itself. DragBegin() makes `carried`, Drag() moves
 * it, and DragEnd() removes it before telling the handler where it fell. PutBack() also clears up
 * when the node is hidden in the middle of a drag.
 */
#include "game/world/riddles/DragPiece.h"

#include "engine/ui/Arrangement.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

template<class T> static Ref<T> Having(Node &node) {
	auto component = node.Get<T>();
	return component ? component : node.Add<T>();
}

void DragPiece::Bind(NodeRef piece, std::function<void(Vec2)> dropped) {
	Having<DragPiece>(*piece)->dropped = std::move(dropped);
}

bool DragPiece::IsNear(Vec2 place, NodeRef target, Vec2 reach) {
	Vec2 away = place - Vec2(target->WorldPos());
	return std::abs(away.x) < reach.x && std::abs(away.y) < reach.y;
}

void DragPiece::DragBegin(const PointerEvent &event) {
	if (!dropped || carried) return Input::PassDrag();
	NodeRef panel = node;
	while (panel->Parent() != Canvas::Node()) panel = panel->Parent();
	// Copied before the node turns transparent, or the copy could not be seen either.
	carried = node->Clone(panel);
	carried->name = "Carried";
	carried->anchorMin = carried->anchorMax = {0.5f, 0.5f};
	carried->SetSize(node->Size());
	Having<Group>(*carried)->hit = false;
	// Transparent rather than hidden, because Hidden() would put the piece back at once.
	Having<Group>(*node)->alpha = 0;
	Drag(event);
}

void DragPiece::Drag(const PointerEvent &event) {
	if (carried) carried->SetWorldPos(Canvas::ToWorld(event.screen));
}

void DragPiece::DragEnd(const PointerEvent &event) {
	if (!carried) return;
	PutBack();
	// A copy, because the handler may bind the piece anew.
	if (auto handler = dropped) handler(Canvas::ToWorld(event.screen));
}

void DragPiece::PutBack() {
	if (!carried) return;
	std::exchange(carried, {})->Remove();
	Having<Group>(*node)->alpha = 1;
}
