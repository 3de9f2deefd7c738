/*
 * Scales its node along legs, each with a speed per axis. At the end of a leg Frame() counts the
 * arrival, and either SetLeg turns the way round or the callback runs.
 */
#include "game/ui/tweens/SizeChanges.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(SizeChanges)

void SizeChanges::SetLeg(Vec3 from, Vec3 to) {
	StartScale = from;
	TargetScale = to;
	ChangeSpeed = ChangeNeedTime > 0 ? (to - from) / ChangeNeedTime : Vec3();
}

void SizeChanges::Init(Vec3 from, Vec3 to, float seconds, int times, std::function<void()> callback) {
	if (IsActive) return;
	Times = times;
	FinishTimes = 0;
	ChangeNeedTime = seconds;
	EndCallBack = std::move(callback);
	IsActive = true;
	node->scale = from;
	SetLeg(from, to);
}

void SizeChanges::Reset() {
	Stop();
	EndCallBack = {};
}

void SizeChanges::Frame() {
	if (!IsActive) return;
	// True while an axis still has a way to go in the direction of its speed; an axis with speed 0
	// has arrived.
	auto moves = [](float speed, float now, float target) {
		return speed > 0 ? now < target : speed < 0 && now > target;
	};
	Vec3 &scale = node->scale;
	if (moves(ChangeSpeed.x, scale.x, TargetScale.x) || moves(ChangeSpeed.y, scale.y, TargetScale.y)) {
		// Both grow together, even when only one of them still has a way to go.
		scale = {scale.x + ChangeSpeed.x * Clock::RealStep(), scale.y + ChangeSpeed.y * Clock::RealStep(), 0};
		return;
	}
	FinishTimes++;
	// The last step may have gone too far, so the scale is set exactly.
	scale = TargetScale;
	// With Times 2 it goes to the target and back, and ends at the scale it began with.
	if (Times < 1 || FinishTimes < Times) {
		SetLeg(scale, StartScale);
		return;
	}
	IsActive = false;
	if (auto ended = EndCallBack) ended();
}
