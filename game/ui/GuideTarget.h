#pragma once

#include "engine/scene/Node.h"

/// A screen into which steps of the tutorial point: it says where.
class GuideTarget {
public:
	virtual ~GuideTarget() = default;
	/// The place of a step's widget in the scene: `return PositionOf(At("Bag"));`
	virtual Vec3 GetGuidePosition(int GuideID) const = 0;

	/// Far off the screen when there is no such widget: the hand then waits out of sight.
	static Vec3 PositionOf(NodeRef widget) { return widget ? widget->WorldPos() : Vec3(-20000, -1000, 0); }
};
