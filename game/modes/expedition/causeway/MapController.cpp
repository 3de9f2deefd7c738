/*
 * Late in the frame, centres the picture on the followed unit, within limits.
 */
#include "game/modes/expedition/causeway/MapController.h"

#include "engine/ui/Canvas.h"

void NewMapUnitActive::MapController::LateFrame() {
	constexpr Vec2 UnderMiddle{0, 100};
	if (!FollowTarget) return;
	// A picture 3000 wide on a 2000 canvas shifts 500 either way.
	Vec2 most = (node->Size() - Canvas::Size()) / 2, place = -(Vec2(FollowTarget->LocalPos()) + UnderMiddle);
	auto clamp = [](float value, float low, float high) { return value < low ? low : value > high ? high : value; };
	node->SetLocalPos({clamp(place.x, -most.x, most.x), clamp(place.y, -most.y, most.y)});
}
