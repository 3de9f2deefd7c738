/*
 * Moves its node out by a fixed offset and back at a steady speed, one step a frame, and then
 * calls the stored callback.
 */
#include "game/home/invasion/units/InvasionActionAnimation.h"

#include "engine/scene/Clock.h"
#include "game/home/invasion/rules/InvasionRecords.h"

COMPONENT_NAME(InvasionActionAnimation)

void InvasionActionAnimation::Lunge(std::function<void()> callback) {
	FightActiveEvent = std::move(callback);
	// The place to return to is taken only at rest; taken midway, the picture would drift with
	// each interrupted lunge.
	if (leg != AtRest) return;
	OldPosition = node->LocalPos();
	leg = Out;
}

void InvasionActionAnimation::Frame() {
	constexpr Vec2 Reach{15, 15};
	constexpr float Speed = 200;
	if (leg == AtRest || InvasionRecords::IsPaused()) return;
	Vec2 goal = leg == Out ? OldPosition + Reach : OldPosition;
	Vec2 next = MoveTowards(Vec2(node->LocalPos()), goal, Speed * Clock::Step());
	node->SetLocalPos(next);
	if (next != goal) return;
	leg = leg == Out ? Back : AtRest;
	if (leg == AtRest && FightActiveEvent) FightActiveEvent();
}
