#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// On a model that follows the finger: tells in every frame where in the scene the finger is, and when it lets go.
class NewFightModelMove : public Component {
public:
	Signal<NodeRef, Vec3> DragMoveEvent, DragEndEvent;
	void ClearEvent();

	void Frame() override;
};
