/*
 * Books the removal of its node once, then moves it a little further in every frame until it is
 * gone.
 */
#include "game/ui/effects/HurtTextMoveController.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(HurtTextMoveController)

void HurtTextMoveController::FirstFrame() { node->Remove(1); }

void HurtTextMoveController::Frame() {
	Matrix turn = node->ToParent();
	Vec2 up{turn.c, turn.d};
	// Dividing by the length keeps the node's scale out of the pace; a node scaled to nothing
	// stays where it is.
	if (float length = up.Length(); length > 0) node->offset += up / length * (speed * Clock::Step());
}
