#pragma once

#include "engine/scene/Node.h"

#include <functional>

/// Brings a place of a map into the middle of the screen by itself.
class MapMoveByPosition : public Component {
public:
	/// `position` is that of the map's picture then. The map does not move yet, so the callback comes at once.
	void Init(Vec3 position, std::function<void()> callback, float MoveNeedTime) { callback(); }
};
