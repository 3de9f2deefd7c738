#pragma once

#include "engine/scene/Node.h"
#include "game/app/NotYet.h"

/// Lets a finger move a map's picture.
class MapMove : public Component {
public:
	/// The map stays where it is, though the finger may still be down.
	void MoveEnd() { NotYet(); }
	Vec2 GetMapSize() const { return node->Size(); }
};
