#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Something found on the way: it rises from a box, shows itself in the middle of the screen, and flies to where it is
/// kept. Its node has the tweens Move and SizeChanges.
class DropAnimation : public Component {
public:
	/// `place` is where it rests, in its parent.
	void Init(NodeRef from, Vec3 place, NodeRef target, std::function<void()> arrived);

private:
	Task Fly(Vec3 place, NodeRef target, std::function<void()> arrived);
};
