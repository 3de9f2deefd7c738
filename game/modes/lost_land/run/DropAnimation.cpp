/*
 * Flies a find from its box to a resting place, lets it rest there, and then sends it to its
 * target while it shrinks. Init puts the node over the box first, because Fly takes the start from
 * where the node is. The node is removed before the callback runs.
 */
#include "game/modes/lost_land/run/DropAnimation.h"

#include "engine/scene/Node.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/tweens/SizeChanges.h"

COMPONENT_NAME(DropAnimation)

void DropAnimation::Init(NodeRef from, Vec3 place, NodeRef target, std::function<void()> arrived) {
	node->SetWorldPos(from->WorldPos());
	Run(Fly(place, target, std::move(arrived)));
}

Task DropAnimation::Fly(Vec3 place, NodeRef target, std::function<void()> arrived) {
	constexpr float FlyTime = 0.8f, RestTime = 1.6f;
	const Vec3 Small(0.2f, 0.2f, 1), Full(1, 1, 1);
	auto move = node->Get<Move>();
	auto size = node->Get<SizeChanges>();
	move->Init(node->LocalPos(), place, FlyTime);
	size->Init(Small, Full, FlyTime);
	co_await Seconds(FlyTime + RestTime);
	// Without a target it vanishes where it rests.
	if (target) {
		// The node is put on the target for a moment to learn that place in its own parent's
		// coordinates; the move then starts again from the resting place.
		node->SetWorldPos(target->WorldPos());
		move->Init(place, node->LocalPos(), FlyTime);
		size->Reset();
		size->Init(Full, Small, FlyTime);
		co_await Seconds(FlyTime);
	}
	node->Remove();
	if (arrived) arrived();
}
