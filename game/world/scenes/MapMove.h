#pragma once

#include "engine/scene/Node.h"

/// Lets a finger move a map's picture.
class MapMove : public Component {
public:
	/// The map stays where it is, though the finger may still be down.
	void MoveEnd() {}
	Vec2 GetMapSize() const { return node->Size(); }
};
