#pragma once

#include "engine/scene/Component.h"

#include <vector>

/// Shakes its node, a map or a layer of the screen, around its place in the middle.
class ScreenShake : public Component {
public:
	/// Begins anew, also while it shakes.
	void StartShake(float continueTime = 2, float speed = 2, float shakeRange = 5);

	void Frame() override;

private:
	float speed = 2, continueTime = 2, timer = 0;
	bool shake = false;
	std::vector<Vec2> pointList;
	size_t index = 0;
};
