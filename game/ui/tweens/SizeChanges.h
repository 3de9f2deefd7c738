#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Grows or shrinks its node to another scale, and back again where it is to swing. It goes on while the game is
/// paused.
class SizeChanges : public Component {
public:
	/// `Times` counts arrivals, each followed by the way back; below 1 it swings for ever. Ignored while it runs.
	void Init(Vec3 StartScale, Vec3 TargetScale, float NeedTime, int Times = 1, std::function<void()> EndCallBack = {});
	void Stop() { IsActive = false; }
	/// Stops and forgets whom to call.
	void Reset();

	void Frame() override;

private:
	void SetLeg(Vec3 from, Vec3 to);
	int Times = 1, FinishTimes = 0;
	float ChangeNeedTime = 0;
	Vec3 StartScale, TargetScale, ChangeSpeed;
	bool IsActive = false;
	std::function<void()> EndCallBack;
};
