/*
 * Moves and scales a map evenly over some seconds, one step a frame, starting from wherever the
 * map is when the glide begins.
 */
#include "game/modes/remademap/views/MapAnimator.h"

#include "engine/scene/Clock.h"

namespace RemakeMap {

COMPONENT_NAME(MapAnimator)

void MapAnimator::Created() {
	if (!mapTransform) mapTransform = node;
}

void MapAnimator::AnimateMap(Vec3 targetPosition, float targetSize, float duration) {
	// Two glides at once would both write the place and the scale in each frame.
	Stop(glide);
	glide = Run(Glide(targetPosition, targetSize, duration));
}

Task MapAnimator::Glide(Vec3 targetPosition, float targetSize, float duration) {
	Vec3 startPosition = mapTransform->LocalPos();
	float startSize = mapTransform->scale.x;
	auto place = [&](float part) {
		float size = startSize + (targetSize - startSize) * part;
		mapTransform->SetLocalPos(startPosition + (targetPosition - startPosition) * part);
		mapTransform->scale = {size, size, size};
	};
	for (float elapsed = 0; elapsed < duration; elapsed += Clock::Step()) {
		place(elapsed / duration);
		co_await NextFrame();
	}
	// The loop stops short of the full duration, so this sets the exact end. With a duration of 0
	// it is the only step, and nothing is divided by zero.
	place(1);
}

} // namespace RemakeMap
