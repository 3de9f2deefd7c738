/*
 * Steers the node through a ring of twenty random points around its local origin until the time is
 * up.
 */
#include "game/ui/effects/ScreenShake.h"

#include "engine/base/Whim.h"
#include "engine/scene/Node.h"

COMPONENT_NAME(ScreenShake)

void ScreenShake::StartShake(float seconds, float newSpeed, float range) {
	continueTime = seconds;
	speed = newSpeed;
	pointList.resize(20);
	for (Vec2 &point : pointList) point = Whim::InDisc() * range;
	timer = 0;
	index = 0;
	shake = true;
}

void ScreenShake::Frame() {
	if (!shake) return;
	timer += Clock::Step();
	// A speed of 2 makes 2000 units a second.
	Vec3 place = MoveTowards(node->LocalPos(), Vec3(pointList[index]), Clock::Step() * 1000 * speed);
	node->SetLocalPos(place);
	if (Distance(place, Vec3(pointList[index])) < 0.05f) index = (index + 1) % pointList.size();
	if (timer < continueTime) return;
	shake = false;
	// The shake ends at the origin wherever it began, so the node must have its resting place
	// there.
	node->SetLocalPos({});
}
