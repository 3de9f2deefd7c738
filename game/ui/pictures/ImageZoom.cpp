/*
 * Scales the parent of its node by how much the distance between the first two touches changes
 * from frame to frame.
 */
#include "game/ui/pictures/ImageZoom.h"

#include "engine/scene/Node.h"
#include "engine/ui/Input.h"

#include <algorithm>

COMPONENT_NAME(ImageZoom)

void ImageZoom::Frame() {
	const auto &touches = Input::Touches();
	if (touches.size() < 2) return;
	using Phase = Input::Touch::Phase;
	auto either = [&](Phase phase) { return touches[0].phase == phase || touches[1].phase == phase; };
	float distance = Distance(touches[0].place, touches[1].place);
	if (either(Phase::Began)) {
		isTwoTouch = true;
		// The pinch starts from the present distance, so the first frame changes nothing and the
		// scale does not jump.
		lastDistance = distance;
	}
	if (isTwoTouch && node->Parent()) {
		// 100 pixels add 1: from a scale of 2, fingers that move 50 further apart give 2.5.
		float grown = (distance - lastDistance) / 100;
		Vec3 &scale = node->Parent()->scale;
		scale = {std::clamp(scale.x + grown, 1.0f, 8.0f), std::clamp(scale.y + grown, 1.0f, 8.0f), 1};
		lastDistance = distance;
	}
	// Comes last, so the movement of the final frame still counts.
	if (either(Phase::Ended)) isTwoTouch = false;
}
