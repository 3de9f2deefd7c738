/*
 * Glides a map's picture to a place at even speed and then calls back once. Init limits the goal
 * to where the picture still covers the canvas and takes the speed from the distance, so near and
 * far goals need the same time; Frame does the steps.
 */
#include "game/world/scenes/MapMoveByPosition.h"

#include "engine/scene/Clock.h"
#include "game/world/scenes/MapMove.h"

#include <algorithm>
#include <utility>

COMPONENT_NAME(MapMoveByPosition)

void MapMoveByPosition::Init(Vec3 position, std::function<void()> callback, float MoveNeedTime) {
	constexpr float AtOnce = 0.001f;
	EndCallBack = std::move(callback);
	EndPosition = MapMove::Covering(*node, position);
	// 600 units in 2 seconds give a speed of 300. The lower bound keeps a time of 0 from dividing
	// by zero.
	MoveSpeed = Distance(Vec2(node->LocalPos()), EndPosition) / std::max(MoveNeedTime, AtOnce);
	IsMove = true;
}

void MapMoveByPosition::Frame() {
	constexpr float Near = 0.2f;
	if (!IsMove) return;
	Vec2 next = MoveTowards(Vec2(node->LocalPos()), EndPosition, MoveSpeed * Clock::Step());
	node->SetLocalPos(next);
	if (Distance(next, EndPosition) >= Near) return;
	IsMove = false;
	// A drag under way would otherwise go on from the place before the move.
	if (auto drag = node->Get<MapMove>()) drag->SetOldPosition();
	// Taken out of the member before it runs, so the callback may itself call Init with another
	// one.
	if (auto callback = std::exchange(EndCallBack, nullptr)) callback();
}
