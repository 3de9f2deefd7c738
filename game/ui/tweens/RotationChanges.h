#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Turns its node by an angle, clockwise for a positive one. Placed in a layout it turns once by itself. It goes on
/// while the game is paused. No layout of the game carries it.
class RotationChanges : public Component {
public:
	bool IsActivity = true;
	float NeedTime = 1, ChangeAngle = 360; ///< seconds, degrees
	FIELDS(IsActivity, NeedTime, ChangeAngle)

	/// Begins anew, also while it runs.
	void Init(float ChangeAngle, float NeedTime, std::function<void()> OnFinish = {});
	void Stop() { IsActivity = false; }

	void Frame() override;

private:
	std::function<void()> OnFinish;
	float TotalNum = 0; ///< degrees turned so far
};
