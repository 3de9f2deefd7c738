#pragma once

#include "engine/scene/Node.h"

/// A finger moves the small bag, by its picture.
class BagDrag : public Component {
public:
	void Drag(const PointerEvent &event) override;
};
