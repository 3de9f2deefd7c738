#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Fades the picture of its node, or everything in the node, in or out. It goes on while the game is paused.
class AlphaChanges : public Component {
public:
	/// With `UseGroup` all that the node holds fades. Ignored while it runs.
	void Init(float StartAlpha, float TargetAlpha, float NeedTime, bool UseGroup = false,
	          std::function<void()> EndCallback = {});
	/// Stops where it is and forgets whom to call.
	void Stop();

	void Frame() override;

private:
	float &Alpha();
	float TargetAlpha = 0, ChangeSpeed = 0;
	bool m_IsActive = false, usesGroup = false;
	std::function<void()> EndCallback;
};
