/*
 * Moves the parent by the pointer's delta, divided by the canvas scale, within limits.
 */
#include "game/modes/expedition/bag/BagDrag.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

/// It stays on the screen.
void BagDrag::Drag(const PointerEvent &event) {
	NodeRef bag = node->Parent();
	// A canvas 1000 wide and a picture 200 wide give x from -400 to 400.
	Vec2 most = (Canvas::Size() - node->Size()) / 2, place = Vec2(bag->LocalPos()) + event.delta / Canvas::Scale();
	bag->SetLocalPos({std::clamp(place.x, -most.x, most.x), std::clamp(place.y, -most.y, most.y)});
}
