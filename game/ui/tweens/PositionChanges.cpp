/*
 * Moves its node at a steady speed, snaps it to the target once it is nearer than Near, and then
 * counts frames there until it may end.
 */
#include "game/ui/tweens/PositionChanges.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(PositionChanges)

static constexpr float Near = 0.1f;

void PositionChanges::Init(Vec3 from, Vec3 to, float seconds, int times, std::function<void()> callback) {
	if (IsActive) return;
	Times = times;
	FinishTimes = 0;
	TargetPosition = to;
	ChangeNeedTime = seconds;
	ChangeSpeed = seconds > 0 ? Distance(from, to) / seconds : 0;
	EndCallBack = std::move(callback);
	IsActive = true;
	node->SetLocalPos(from);
}

void PositionChanges::Frame() {
	if (!IsActive) return;
	Vec3 place = ChangeNeedTime > 0 ? MoveTowards(node->LocalPos(), TargetPosition, ChangeSpeed * Clock::Step())
	                                : TargetPosition;
	node->SetLocalPos(place);
	if (Distance(place, TargetPosition) >= Near) return;
	FinishTimes++;
	node->SetLocalPos(TargetPosition);
	// With Times 3 the third frame at the target ends it. Below 1 it never ends by itself and
	// holds the node there until Stop().
	if (Times < 1 || FinishTimes < Times) return;
	IsActive = false;
	if (auto ended = EndCallBack) ended();
}
