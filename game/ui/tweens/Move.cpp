/*
 * Moves its node in a straight line at the speed that covers the distance in the given time; with
 * no time it arrives in the next Frame().
 */
#include "game/ui/tweens/Move.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(Move)

void Move::Init(Vec3 from, Vec3 to, float seconds, std::function<void()> callback) {
	node->SetLocalPos(from);
	EndPosition = to;
	MoveNeedTime = seconds;
	MoveSpeed = seconds > 0 ? Distance(from, to) / seconds : 0;
	EndCallBack = std::move(callback);
	IsMove = true;
}

void Move::Frame() {
	if (!IsMove) return;
	Vec3 place = MoveNeedTime > 0 ? MoveTowards(node->LocalPos(), EndPosition, MoveSpeed * Clock::Step()) : EndPosition;
	node->SetLocalPos(place);
	if (Distance(place, EndPosition) >= 1e-5f) return;
	IsMove = false;
	// The callback is copied and IsMove cleared beforehand, so that it may call Init() for another
	// move.
	if (auto ended = EndCallBack) ended();
}
