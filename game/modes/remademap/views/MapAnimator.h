#pragma once

#include "engine/scene/Node.h"

namespace RemakeMap {

/// Glides a map to a place and a scale.
class MapAnimator : public Component {
public:
	NodeRef mapTransform; ///< its own node unless another is set

	void Created() override;
	/// A glide under way ends where it is.
	void AnimateMap(Vec3 targetPosition, float targetSize, float duration = 2);

private:
	Task Glide(Vec3 targetPosition, float targetSize, float duration);
	TaskRef glide;
};

} // namespace RemakeMap
