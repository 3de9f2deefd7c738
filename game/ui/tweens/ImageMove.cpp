/*
 * Moves its node at MoveSpeed towards the end, and in the frame of arrival puts it back at the
 * start instead.
 */
#include "game/ui/tweens/ImageMove.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(ImageMove)

void ImageMove::InitPosition(Vec3 from, Vec3 to) {
	StartPosition = from;
	EndPosition = to;
	IsMove = true;
	node->SetWorldPos(from);
}

void ImageMove::Frame() {
	if (!IsMove) return;
	Vec3 place = MoveTowards(node->WorldPos(), EndPosition, MoveSpeed * Clock::Step());
	node->SetWorldPos(Distance(place, EndPosition) < 1e-5f ? StartPosition : place);
}
