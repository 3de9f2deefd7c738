#pragma once

#include "engine/scene/Node.h"

#include <functional>

/// Brings a place of a map into the middle of the screen by itself.
class MapMoveByPosition : public Component {
public:
	/// `position` is that of the map's picture then, as far as it can go there. It takes so many seconds.
	void Init(Vec3 position, std::function<void()> callback, float MoveNeedTime = 2);
	void Frame() override;

private:
	Vec2 EndPosition;
	float MoveSpeed = 0;
	bool IsMove = false;
	std::function<void()> EndCallBack;
};
