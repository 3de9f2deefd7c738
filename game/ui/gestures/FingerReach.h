#pragma once

#include "engine/scene/Component.h"

/// On a picture of which only what is seen takes taps: a finger that lands a little beside that means it, too, unless
/// it lands on something else. The picture is part of an object, and the objects of a map lie in one node.
class FingerReach : public Component {
public:
	bool Covers(Vec2 point) override;

private:
	bool IsOnAnother(Vec2 point) const;
};
