#pragma once

#include "engine/scene/Component.h"

/// On a picture of which only what is seen takes taps: a finger that lands a little beside that means it, too.
class FingerReach : public Component {
public:
	bool Covers(Vec2 point) override;
};
