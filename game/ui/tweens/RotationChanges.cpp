/*
 * Turns its node about z from whatever angle it has, adding up the degrees until they reach
 * ChangeAngle.
 */
#include "game/ui/tweens/RotationChanges.h"

#include "engine/scene/Node.h"

#include <cmath>

COMPONENT_NAME(RotationChanges)

void RotationChanges::Init(float angle, float seconds, std::function<void()> callback) {
	TotalNum = 0;
	ChangeAngle = angle;
	NeedTime = seconds;
	OnFinish = std::move(callback);
	IsActivity = true;
}

void RotationChanges::Frame() {
	if (!IsActivity) return;
	// The step has the sign of ChangeAngle: 360 degrees in 1 second make 7.2 in a frame of 0.02
	// seconds.
	float step = NeedTime > 0 ? ChangeAngle / NeedTime * Clock::RealStep() : ChangeAngle;
	TotalNum += step;
	node->angles = {0, 0, node->angles.z - step};
	// Compared without signs, so that negative angles end too.
	if (std::abs(TotalNum) < std::abs(ChangeAngle)) return;
	IsActivity = false;
	if (auto finished = OnFinish) finished();
}
