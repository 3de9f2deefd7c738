#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Moves its node from one local position to another. It stands still while the game is paused.
class PositionChanges : public Component {
public:
	/// `Times` is how many frames it counts at the target before it ends. Ignored while it runs.
	void Init(Vec3 StartPosition, Vec3 TargetPosition, float NeedTime, int Times = 1,
	          std::function<void()> EndCallBack = {});
	void Stop() { IsActive = false; }

	void Frame() override;

private:
	int Times = 1, FinishTimes = 0;
	Vec3 TargetPosition;
	float ChangeNeedTime = 0, ChangeSpeed = 0;
	bool IsActive = false;
	std::function<void()> EndCallBack;
};
