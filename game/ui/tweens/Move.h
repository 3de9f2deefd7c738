#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Moves its node to a local position, exactly. It stands still while the game is paused.
class Move : public Component {
public:
	/// Begins anew, also while it runs.
	void Init(Vec3 StartPosition, Vec3 EndPosition, float MoveNeedTime = 0.3f, std::function<void()> EndCallBack = {});

	void Frame() override;

private:
	Vec3 EndPosition;
	bool IsMove = false;
	float MoveNeedTime = 0.3f, MoveSpeed = 1;
	std::function<void()> EndCallBack;
};
